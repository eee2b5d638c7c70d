// Lets code import Jest's global hooks from a module.
module.exports = { beforeEach, afterEach };
