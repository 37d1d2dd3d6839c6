// Where node runs the program in place of a browser, it finds what the shell has set.
Module.preRun = () => Object.assign(ENV, process.env);
