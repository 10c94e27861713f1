#pragma once

// One line of a script, read word by word. A word in double quotes may hold blanks, and one that begins with "#" ends
// the line. Whatever does not fit throws an `Error` that names the line and says what was expected.

#include <initializer_list>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/base/Orvane.h"

namespace Orvane {

class ScriptLine {
public:
    /// Those of the text that hold a word.
    static std::vector<ScriptLine> AllOf(std::string_view text);

    /// "line 3: tap Resume"
    std::string Quoted() const;

    int WordsLeft() const { return static_cast<int>(_words.size() - _next); }
    /// Empty at the end of the line.
    std::string Peek() const { return WordsLeft() > 0 ? _words[_next] : ""; }
    /// Takes the next word only if it is this one.
    bool Take(std::string_view word);
    std::string Word(const char* what);
    /// One word or more, with a blank between each two.
    std::string Rest(const char* what);
    double Number(const char* what, double least, double most);
    int Whole(const char* what, int least, int most);
    void ExpectEnd() const;

    template <class T>
    T Choice(std::initializer_list<std::pair<const char*, T>> choices) {
        std::string names;
        for (const auto& [name, value] : choices) {
            if (Take(name)) return value;
            names += (names.empty() ? "one of " : ", ") + std::string(name);
        }
        Fail(names);
    }

    [[noreturn]] void Fail(const std::string& expected) const;

private:
    ScriptLine(const std::string& text, int number);

    std::vector<std::string> _words;
    std::size_t _next = 0;
    int _number;
};

}  // namespace Orvane
