// Catches the errors of scripts. C++ catches its own exceptions. After the others, the program can't go on: it has called
// exit() or abort(), or used memory that isn't its own.

const scriptErrors = {
    /** Calls a function. Returns the text of a script's error, to be freed by the caller, or null. */
    catch(call, argument) {
        const stack = stackSave();
        try {
            call(argument);
            return 0;
        } catch (error) {
            if ([WebAssembly.Exception, WebAssembly.RuntimeError, ExitStatus].some(type => error instanceof type))
                throw error;
            stackRestore(stack);
            console.error(error); // with its origin
            return stringToNewUTF8(String(error));
        }
    },
};
