import { relative } from 'node:path';

import ts from 'typescript';

// A browser has one thread and calls anything. On a phone, animations and gestures run on a thread
// of their own, where a function without 'worklet' throws and takes the app down.

/** These packages run the functions that they are given on that thread, but for a few. */
const ANIMATING = /\/node_modules\/react-native-(reanimated|worklets|gesture-handler)\//;
const OF_THE_SCRIPT = /^(runOnJS|scheduleOnRN|createAnimatedComponent)$|\.runOnJS\(true\)/;

const { config } = ts.readConfigFile('tsconfig.json', ts.sys.readFile);
const { fileNames, options } = ts.parseJsonConfigFileContent(config, ts.sys, '.');
const program = ts.createProgram(fileNames, { ...options, noEmit: true, incremental: false });
const checker = program.getTypeChecker();

type Code = ts.FunctionExpression | ts.ArrowFunction | ts.FunctionDeclaration;

const isCode = (node: ts.Node | undefined): node is Code =>
  node !== undefined &&
  (ts.isFunctionExpression(node) || ts.isArrowFunction(node) || ts.isFunctionDeclaration(node));

function isMarked({ body }: Code): boolean {
  const [first] = body && ts.isBlock(body) ? body.statements : [];
  return first !== undefined && /^['"]worklet['"]/.test(first.getText());
}

/** What a name stands for, also when it is imported. */
function declarationOf(name: ts.Node): ts.Declaration | undefined {
  const symbol = checker.getSymbolAtLocation(name);
  const isImported = symbol && symbol.flags & ts.SymbolFlags.Alias;
  return (isImported ? checker.getAliasedSymbol(symbol) : symbol)?.valueDeclaration;
}

function codeOf(name: ts.Node): Code | undefined {
  const declaration = declarationOf(name);
  const isConstant = declaration && ts.isVariableDeclaration(declaration);
  const code = isConstant ? declaration.initializer : declaration;
  return isCode(code) ? code : undefined;
}

const calledName = ({ expression }: ts.CallExpression) =>
  ts.isPropertyAccessExpression(expression) ? expression.name : expression;
const staysInScript = (call: ts.CallExpression) =>
  OF_THE_SCRIPT.test(calledName(call).getText()) || OF_THE_SCRIPT.test(call.expression.getText());

/** Whether a value is an argument of an animating package, also as in `{ onScroll: … }`. */
function isAnimated(value: ts.Node): boolean {
  const place = ts.isPropertyAssignment(value.parent) ? value.parent.parent.parent : value.parent;
  if (!ts.isCallExpression(place) || place.expression === value || staysInScript(place))
    return false;
  return ANIMATING.test(declarationOf(calledName(place))?.getSourceFile().fileName ?? '');
}

function canRunThere(code: Code): boolean {
  const file = code.getSourceFile();
  const isPartOfLanguage = program.isSourceFileDefaultLibrary(file);
  return isMarked(code) || isPartOfLanguage || ANIMATING.test(file.fileName);
}

const faults = new Set<string>();

function addFault(name: ts.Identifier, text: string): void {
  const file = name.getSourceFile();
  const { line } = file.getLineAndCharacterOfPosition(name.getStart());
  faults.add(`${relative('', file.fileName)}:${line + 1} ${name.text} ${text}`);
}

const isWithin = (inner: ts.Node, outer: ts.Node) =>
  ts.findAncestor(inner, (node) => node === outer) !== undefined;

function checkName(name: ts.Identifier, from: ts.Node): void {
  const code = codeOf(name);
  if (code && !canRunThere(code) && !isWithin(code, from)) addFault(name, "needs 'worklet'");
}

/** The compiler brings what a worklet uses of its file into the body, where defaults don't see it. */
function checkDefaults(worklet: Code): void {
  const look = (node: ts.Node): void => {
    const declaration = ts.isIdentifier(node) && declarationOf(node);
    if (
      declaration &&
      (ts.isVariableDeclaration(declaration) || ts.isFunctionDeclaration(declaration)) &&
      !program.isSourceFileDefaultLibrary(declaration.getSourceFile()) &&
      !isWithin(declaration, worklet)
    ) {
      addFault(node, 'cannot be the default of a parameter here');
    }
    ts.forEachChild(node, look);
  };
  worklet.parameters.forEach(look);
}

/** Looks at all that a worklet names, because it can also hand a function on: `map(place)`. */
function checkWorklet(worklet: Code): void {
  checkDefaults(worklet);
  const look = (node: ts.Node): void => {
    if (ts.isCallExpression(node) && staysInScript(node)) return;
    if (ts.isIdentifier(node)) checkName(node, worklet);
    ts.forEachChild(node, look);
  };
  look(worklet);
}

function findWorklets(node: ts.Node): void {
  const given = isAnimated(node) && (isCode(node) ? node : codeOf(node));
  // The compiler marks what is given to an animation in the same file.
  if (given && given.getSourceFile() === node.getSourceFile()) checkWorklet(given);
  else if (ts.isIdentifier(node) && given) checkName(node, node);
  else if (isCode(node) && isMarked(node)) checkWorklet(node);
  else ts.forEachChild(node, findWorklets);
}

for (const file of program.getSourceFiles()) {
  if (!/\/node_modules\/|\.web\.tsx?$|\.test\.tsx?$/.test(file.fileName)) {
    ts.forEachChild(file, findWorklets);
  }
}
console.log([...faults].join('\n'));
process.exitCode = faults.size > 0 ? 1 : 0;
