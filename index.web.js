import './src/components/ui/kit-setup';
import './src/data/schema-setup';
import { openFiles } from './src/platform/files';

// Metro reports changes through the stand-in. When that starts anew, so does the page.
if (__DEV__) {
  const connect = (onopen) => {
    const socket = new WebSocket(`${location.origin.replace('http', 'ws')}/message`);
    socket.onopen = onopen;
    socket.onclose = () => setTimeout(connect, 500, () => location.reload());
  };
  connect(null);
}

// Screens ask for files without waiting, so the list of them comes before the first screen.
openFiles().then(() => require('expo-router/entry'));
