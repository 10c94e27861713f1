#pragma once

// Small settings of this device, kept from run to run. A key holds a text or a whole number; asked for as the other
// kind it gives the default. Changes are on disk by the end of their frame, and a crash leaves the old file or the
// new one, never half of either.

#include <string>
#include <string_view>

#include "engine/base/Orvane.h"

namespace Orvane::Preferences {

std::string GetText(std::string_view key, std::string_view byDefault = {});
void SetText(std::string_view key, std::string_view value);
int GetInt(std::string_view key, int byDefault = 0);
void SetInt(std::string_view key, int value);

bool Has(std::string_view key);
void Delete(std::string_view key);
void DeleteAll();

/// Writes now, if anything has changed. The world calls it at the end of every frame and at quit.
void Save();

}  // namespace Orvane::Preferences
