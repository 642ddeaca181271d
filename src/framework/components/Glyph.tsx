/** A drawing from the icon set: `import bell from '@tabler/icons/outline/bell.svg?raw'`. */
export function Glyph({ svg, className = '' }: { svg: string; className?: string }) {
  // biome-ignore lint/security/noDangerouslySetInnerHtml: the drawings come with the client
  return <span className={`icon ${className}`} dangerouslySetInnerHTML={{ __html: svg }} />;
}
