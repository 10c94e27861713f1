#pragma once

// As they stand in the names of the tables and in a stored choice.

namespace Veskar::Core::Localisation::LanguageCodes {

constexpr const char* LanguageCode_English = "en";
constexpr const char* LanguageCode_French = "fr";
constexpr const char* LanguageCode_Italian = "it";
constexpr const char* LanguageCode_German = "de";
constexpr const char* LanguageCode_Spanish = "es";
constexpr const char* LanguageCode_LatinAmericanSpanish = "es-419";
constexpr const char* LanguageCode_PortugueseBrazilian = "pt_BR";
constexpr const char* LanguageCode_Russian = "ru";
constexpr const char* LanguageCode_Korean = "ko";
constexpr const char* LanguageCode_Japanese = "ja";
constexpr const char* LanguageCode_ChineseSimplified = "zh_Hans";
constexpr const char* LanguageCode_ChineseTraditional = "zh_Hant";
constexpr const char* LanguageCode_Arabic = "ar";

// Known only as being written from right to left.
constexpr const char* LanguageCode_Hebrew = "he";
constexpr const char* LanguageCode_Persian = "fa";
constexpr const char* LanguageCode_Urdu = "ur";
constexpr const char* LanguageCode_Sindhi = "sd-Arab";

}  // namespace Veskar::Core::Localisation::LanguageCodes

namespace Veskar::Game::Localisation::GameLanguageCodes {

using Core::Localisation::LanguageCodes::LanguageCode_English;

}  // namespace Veskar::Game::Localisation::GameLanguageCodes
