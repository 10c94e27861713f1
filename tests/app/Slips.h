#pragma once

// All that can be misspelt or missing in the shipped files, one place at a time, and a run of the game that meets it.

#include <functional>
#include <map>
#include <set>
#include <string>
#include <vector>

#include "tests/support/shell/Launch.h"

namespace Veskar::Mirel::Game {

struct Slip {
    std::string File;  // without its extension
    int Line = 0;
    std::string What;
    std::string Content;  // of the whole file, with the slip
};

class Slips {
public:
    /// Those for which the filter holds; it is asked once for each.
    using Filter = std::function<bool()>;

    Slips();

    /// A letter too many in references, templates and paths.
    std::vector<Slip> Misspelt(const Filter& isWanted) const;
    /// Members of arenas, enemies, weapons and skills that are left out, null, 0 or -1. A class has each member spoilt
    /// in the first file that holds it.
    std::vector<Slip> WithoutSense(const Filter& isWanted) const;

    /// Without an arena it is a look at its scene.
    LaunchSettings RunWith(const Slip& slip) const;

private:
    void LeadTo(const std::string& file, const std::string& arena);
    std::set<std::string> NamedIn(const std::string& file) const;

    std::map<std::string, std::string, std::less<>> _texts;  // by file; empty for what is no JSON
    std::map<std::string, std::string> _arenaOf;             // the first that leads to a file
};

}  // namespace Veskar::Mirel::Game
