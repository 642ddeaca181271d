import { Input, type InputProps } from 'antd-mobile';
import type { ReactNode } from 'react';
import './login.css';

interface LoginFieldProps extends InputProps {
  label?: ReactNode;
  /** Stands at the end, inside the field. */
  extra?: ReactNode;
}

/** A field of the login pages: a grey box, all of which takes the finger. */
export const LoginField = ({ label, extra, value, placeholder, ...input }: LoginFieldProps) => (
  <label className="login-field">
    {label}
    <Input
      autoCapitalize="none"
      autoCorrect="off"
      aria-label={placeholder}
      {...{ placeholder, ...input }}
      value={value ?? ''}
    />
    {extra}
  </label>
);
