import { Redirect } from 'expo-router';

export default function RedirectRoute() {
  return <Redirect href="/settings" />;
}
