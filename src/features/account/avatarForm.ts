/** The form with which a head picture goes up. */
export function avatarForm(picture: File): FormData {
  const form = new FormData();
  form.append('aspectRatio', '80,50');
  form.append('Image', picture, 'Image.jpg');
  form.append('SourceImage', picture, `SourceImage${/\.\w+$/.exec(picture.name)?.[0] ?? ''}`);
  return form;
}
