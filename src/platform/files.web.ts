type Native = typeof import('./files');

export const fileForUpload: Native['fileForUpload'] = async (uri) => {
  const blob = await (await fetch(uri)).blob();
  return new File([blob], `file.${blob.type.split('/')[1] ?? 'bin'}`, { type: blob.type });
};
