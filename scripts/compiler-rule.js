const { transformSync } = require('@babel/core');

/**
 * React Compiler leaves out each function that it cannot read, and says nothing. This names them. The
 * rules of react-hooks do not: they ask a newer compiler, which reads more than that of the build.
 */
module.exports = {
  meta: { type: 'problem', schema: [] },
  create: ({ filename, sourceCode, report }) => ({
    Program() {
      // Without a component or a hook, there is nothing to compile.
      if (!/\.tsx$/.test(filename) && !/\buse[A-Z]/.test(sourceCode.text)) return;
      const logEvent = (_file, { kind, detail, fnLoc }) => {
        if (kind !== 'CompileError') return;
        const place = detail.primaryLocation();
        const loc = place?.start ? place : fnLoc;
        report({ loc, message: `React Compiler leaves this function out: ${detail.reason}` });
      };
      transformSync(sourceCode.text, {
        filename,
        configFile: false,
        babelrc: false,
        code: false,
        parserOpts: { plugins: ['typescript', 'jsx'] },
        plugins: [['babel-plugin-react-compiler', { logger: { logEvent } }]],
      });
    },
  }),
};
