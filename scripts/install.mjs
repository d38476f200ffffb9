// Runs before the everyday commands, with nothing but Node itself: installs the packages where they
// are missing or no longer fit the lock file.
import { spawnSync } from 'node:child_process';
import { readFileSync } from 'node:fs';
import { dirname } from 'node:path';
import { fileURLToPath } from 'node:url';

process.chdir(dirname(dirname(fileURLToPath(import.meta.url))));

if (Number(process.versions.node.split('.')[0]) < 20) {
  console.error(`Parvelo needs Node 20 or newer; this is ${process.version}.`);
  process.exit(1);
}

const readLock = (path) => JSON.parse(readFileSync(path, 'utf8')).packages;

function packagesFit() {
  try {
    // npm notes here what it installed.
    const installed = readLock('node_modules/.package-lock.json');
    return Object.entries(readLock('package-lock.json')).every(
      ([path, { version, optional }]) =>
        path === '' || optional || installed[path]?.version === version,
    );
  } catch {
    return false;
  }
}

if (!packagesFit()) {
  console.log('Installing packages');
  const options = ['--no-audit', '--no-fund', '--loglevel=error'];
  const { status } = spawnSync('npm', ['ci', ...options], { stdio: 'inherit' });
  if (status !== 0) process.exit(1);
}
