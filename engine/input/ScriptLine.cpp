#include "engine/input/ScriptLine.h"

#include <iomanip>
#include <sstream>

#include "engine/base/Errors.h"
#include "engine/base/Format.h"
#include "engine/base/Text.h"

namespace Orvane {

ScriptLine::ScriptLine(const std::string& text, int number) : _number(number) {
    std::istringstream words(text);
    while (!(words >> std::ws).eof() && words.peek() != '#') {
        if (!(words >> std::quoted(_words.emplace_back()))) Fail("a closing quote");
    }
}

std::vector<ScriptLine> ScriptLine::AllOf(std::string_view text) {
    std::vector<ScriptLine> lines;
    int number = 0;
    for (const std::string& words : Split(text, '\n')) {
        if (ScriptLine line(words, ++number); line.WordsLeft() > 0) lines.push_back(std::move(line));
    }
    return lines;
}

std::string ScriptLine::Quoted() const {
    return Format("line {0}: {1}", _number, Join(_words, " "));
}

bool ScriptLine::Take(std::string_view word) {
    if (WordsLeft() == 0 || _words[_next] != word) return false;
    ++_next;
    return true;
}

std::string ScriptLine::Word(const char* what) {
    if (WordsLeft() == 0) Fail(what);
    return _words[_next++];
}

std::string ScriptLine::Rest(const char* what) {
    std::string text = Word(what);
    while (WordsLeft() > 0) text += ' ' + Word(what);
    return text;
}

double ScriptLine::Number(const char* what, double least, double most) {
    const std::optional<double> number = ParseDouble(Word(what));
    if (!number || !(*number >= least && *number <= most)) Fail(what);
    return *number;
}

int ScriptLine::Whole(const char* what, int least, int most) {
    const std::optional<int> number = ParseInt(Word(what));
    if (!number || *number < least || *number > most) Fail(what);
    return *number;
}

void ScriptLine::ExpectEnd() const {
    if (WordsLeft() > 0) Fail("the end of the line");
}

void ScriptLine::Fail(const std::string& expected) const {
    throw Error(Format("line {0}: expected {1}", _number, expected));
}

}  // namespace Orvane
