#pragma once

// The English text is the key. Data and code stay in English, since names are also ids and analytics values; a single
// text is translated where it goes to the screen, before it is formatted or joined:
//
//     _levelText->SetText(Format(Translate("Lvl. {0}"), level));
//
// Never store, compare or send the result.

#include <string>
#include <string_view>

namespace Veskar {

/// A text that is in no table stays as it is, and so does every text while there is no localisation service.
std::string Translate(std::string_view english);

}  // namespace Veskar
