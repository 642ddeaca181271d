import eye from '@tabler/icons/outline/eye.svg?raw';
import eyeOff from '@tabler/icons/outline/eye-off.svg?raw';
import { Input, type InputProps } from 'antd-mobile';
import { useState } from 'react';
import { Icon } from '@/framework/frame/Icon';
import './PasswordInput.css';

interface PasswordInputProps extends InputProps {
  hasEye?: boolean;
}

/** A password, masked until the eye is tapped. */
export function PasswordInput({
  autoComplete = 'new-password',
  hasEye = true,
  ...input
}: PasswordInputProps) {
  const [isMasked, setMasked] = useState(true);
  return (
    <div className="password">
      <Input
        // A password that shows is no sentence: the keyboard must not change it.
        autoCapitalize="none"
        autoCorrect="off"
        autoComplete={autoComplete}
        {...input}
        type={isMasked ? 'password' : 'text'}
      />
      {hasEye && (
        <button
          type="button"
          aria-label={isMasked ? '显示密码' : '隐藏密码'}
          // The keyboard stays.
          onPointerDown={event => event.preventDefault()}
          onMouseDown={event => event.preventDefault()}
          onClick={() => setMasked(!isMasked)}
        >
          <Icon name={isMasked ? 'yanjing' : 'yanjing1'} svg={isMasked ? eyeOff : eye} />
        </button>
      )}
    </div>
  );
}
