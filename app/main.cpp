/*
 * Hands the words after the program's own name to `RunProgram` and returns its result as the exit
 * code.
 */
#include "app/Program.h"

int main(int count, char** words) {
    return Veskar::App::RunProgram({words + 1, words + count});
}
