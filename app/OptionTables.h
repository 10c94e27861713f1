#pragma once

// Every option and every name of `--set` is one row, which both reads it and explains it.

#include <span>

#include "app/Options.h"

namespace Veskar::App {

struct OptionRow {
    const char* Name;
    const char* Form;  // of its value; empty when it takes none
    const char* Meaning;
    void (*Apply)(Options&, const std::string& value);
};

/// Thrown by a row that cannot take its value.
struct BadValue {
    std::string Expected;
};

std::span<const OptionRow> OptionRows();
std::span<const OptionRow> SettingRows();

}  // namespace Veskar::App
