/*
 * Keeps a label's text, direction and font in line with the current language. UpdateLocale is the
 * centre: it runs on waking and again on each LocaleChanged, and sets the direction, then the
 * text, then the font. Text reaches the label through Write, whether it was looked up or set by
 * code. A font is requested with a callback, recorded as held once it is on the label, and given
 * back when another replaces it or the component is destroyed.
 */
#include "player/localisation/LocalisedLabels.h"

#include "engine/base/Text.h"
#include "engine/render/Font.h"
#include "engine/render/Material.h"
#include "framework/debug/DebugManager.h"
#include "player/localisation/LTyplexFontManager.h"
#include "player/localisation/LocalisationManager.h"

namespace Veskar::Core::Localisation {
namespace {

const auto k_labelLog = Debug::DebugManager::GetDebug<LocalisedTyplex>();

// Asked for at each use and null while none is registered, so callers test the result.
LocalisationManager* FindManager() {
    return Services::ServiceManager::Get<LocalisationManager>();
}

LTyplexFontManager* FindFontManager() {
    return Services::ServiceManager::Get<LTyplexFontManager>();
}

/// None for an alignment that is not to the left.
std::optional<Anchor> MirroredToTheRight(Anchor alignment) {
    switch (alignment) {
        case Anchor::TopLeft: return Anchor::TopRight;
        case Anchor::Left: return Anchor::Right;
        case Anchor::BottomLeft: return Anchor::BottomRight;
        default: return std::nullopt;
    }
}

}  // namespace

bool RTLUtils::IsRTLLanguage(std::string_view languageCode) {
    for (const char* code :
         {LanguageCodes::LanguageCode_Arabic, LanguageCodes::LanguageCode_Hebrew, LanguageCodes::LanguageCode_Persian,
          LanguageCodes::LanguageCode_Urdu, LanguageCodes::LanguageCode_Sindhi}) {
        // Codes are compared whole, so one with a region added does not match its plain form.
        if (languageCode == code) return true;
    }
    return false;
}

std::string LabelLocaliser::EffectiveLocale() const {
    const LocalisationManager* manager = FindManager();
    // A LocaleKey that is set wins over the current language. Without a manager the key is
    // returned even when blank.
    return IsBlank(LocaleKey) && manager ? manager->CurrentLanguageCode() : LocaleKey;
}

void LabelLocaliser::Localise(TextArguments properties) {
    if (LocalisedKey.empty()) return k_labelLog->Error("Attempted to Localise component with no key");

    // Kept before the lookup, so that UpdateText can fill the same places again after a change of
    // language. It also ends the waiting of a Dynamic label, even if no arguments were given.
    _cachedProperties = std::move(properties);
    const LocalisationManager* manager = FindManager();
    Write(manager ? manager->TextLocalisationManager.LookupString(LocalisedKey, *_cachedProperties) : LocalisedKey);
}

void LabelLocaliser::LocaliseWithKey(std::string key, TextArguments properties) {
    LocalisedKey = std::move(key);
    Localise(std::move(properties));
}

void LabelLocaliser::UpdateRTLSettingsForEffectiveLocale() {
    Label* label = GetLabel();
    if (!label) return;

    // Recorded once, before the first mirroring; reading it again later could take a mirrored
    // alignment for the authored one. With realigning on, a TopLeft label goes to TopRight for
    // Arabic and back to the recorded TopLeft for English.
    if (!_originalAlignment) _originalAlignment = label->Alignment();
    label->SetRightToLeft(RTLUtils::IsRTLLanguage(EffectiveLocale()));
    const std::optional<Anchor> mirrored = MirroredToTheRight(*_originalAlignment);
    // Labels authored centred or to the right have no mirrored form and keep their alignment.
    if (RealignRTLFromLeftToRight && mirrored)
        label->SetAlignment(label->IsRightToLeft() ? *mirrored : *_originalAlignment);
}

void LabelLocaliser::Write(std::string_view text) {
    Label* label = GetLabel();
    if (!label) return;

    // Text can be set before the label has woken; the direction must be known before the next line
    // reads it.
    if (!_originalAlignment) UpdateRTLSettingsForEffectiveLocale();
    // The qualified call bypasses virtual dispatch. LocalisedTyplex::SetText itself calls Write,
    // so a plain SetText would recurse without end.
    label->Label::SetText(label->IsRightToLeft() ? RTLUtils::GetFixedRTLText(text) : text);
}

void LabelLocaliser::Start(const Component& owner) {
    LocalisationManager* manager = FindManager();
    // A label without a key can work without a manager, so only one with a key reports this.
    if (!manager && !LocalisedKey.empty()) k_labelLog->Fatal("No localisation manager set");
    if (!manager) return;

    // The language may have changed between waking and starting, when nothing was subscribed yet.
    // If it has not, the work done on waking is not repeated. A label that was never updated has
    // no code here and so differs from any language.
    if (_localisedFor != manager->CurrentLanguageCode()) UpdateLocale();
    manager->LocaleChanged.Subscribe(&owner, [this] { UpdateLocale(); });
}

void LabelLocaliser::UpdateLocale() {
    Label* label = GetLabel();
    if (!label) return;

    // Only on the first run, while the label still has its authored font and material. Later it
    // may show a language's own font, whose name would be the wrong key.
    if (!_localisedFor) FillBlankKeys(*label);
    _localisedFor = FindManager() ? FindManager()->CurrentLanguageCode() : "";
    // Comes before the text, because Write reads the direction and refreshes it only if it was
    // never set.
    UpdateRTLSettingsForEffectiveLocale();
    UpdateText(*label);
    UpdateFont(*label);
}

// Derives the keys from asset names. With a font "Title" and a material "Title Outline", FontKey
// becomes "Title" and MaterialPresetKey " Outline", leading space included. A material whose name
// does not begin with the font's name gives no preset key.
void LabelLocaliser::FillBlankKeys(const Label& label) {
    const Font* font = label.GetFont();
    if (!font) return;
    if (IsBlank(FontKey)) FontKey = font->Name();

    Material* material = label.GetMaterial();
    if (!IsBlank(MaterialPresetKey) || !material || !material->Name().starts_with(font->Name())) return;
    // Set only when the preset key is derived here; with an authored key it stays null, and
    // TryGetFont is passed null.
    _originalMaterial = material->Copy();
    MaterialPresetKey = material->Name().substr(font->Name().size());
}

void LabelLocaliser::UpdateText(const Label& label) {
    if (LocalisedKey.empty()) {
        // Spares building the object's path when debug output is off.
        if (k_labelLog->IsDebugEnabled())
            k_labelLog->Debug("No localisation key found on Text Component on '" + label.GetObject().Path() + "'");
        return;
    }

    k_labelLog->DebugFormat("Discovered Text Component with Localisation Key: {0}", LocalisedKey);
    // A Dynamic label waits until Localise has been called once; from then on the kept arguments
    // fill each new language's text.
    if (!Dynamic || _cachedProperties) return Localise(_cachedProperties.value_or(TextArguments()));
    k_labelLog->Debug(
        "Skipping localisation as property is considered dynamic, should be manually triggered with properties "
        "instead.");
}

void LabelLocaliser::UpdateFont(Label& label) {
    LTyplexFontManager* fonts = FindFontManager();
    if (!fonts) return;

    // Copied into the callback, so that HoldFont records the font that was asked for, even if the
    // keys have changed by the time it is called.
    const FontEntry entry{EffectiveLocale(), FontKey};
    const auto changeFont = [this, entry, shown = Ref(&label)](Font* font, std::shared_ptr<Material> material) {
        if (!font || !shown) return;
        shown->SetFont(font);
        if (material) shown->SetMaterial(std::move(material));
        HoldFont(entry);
    };
    fonts->TryGetFont(entry.Locale, entry.Key, changeFont, _originalMaterial.get(), MaterialPresetKey, this);
}

void LabelLocaliser::HoldFont(const FontEntry& entry) {
    // All languages without fonts of their own share the entries of the base.
    LTyplexFontManager& fonts = *FindFontManager();
    // Giving back an entry that comes to the same font would return the one the label is showing.
    const bool isSame = _localisedFont && _localisedFont->Key == entry.Key &&
                        &fonts.LocaleOf(_localisedFont->Locale) == &fonts.LocaleOf(entry.Locale);
    if (!isSame) ReturnFont();
    _localisedFont = entry;
}

void LabelLocaliser::ReturnFont() {
    // Emptied before the return, so a second call finds nothing to give back.
    const std::optional<FontEntry> entry = std::exchange(_localisedFont, std::nullopt);
    if (LTyplexFontManager* fonts = entry ? FindFontManager() : nullptr)
        fonts->TryReturnFont(entry->Locale, entry->Key, this);
}

void LocalisedTyplex::OnWake() {
    // Drops an authored key so that the first UpdateLocale takes the name of the label's font
    // instead. It has to happen before that call; MaterialPresetKey is left alone.
    FontKey.clear();
    UpdateLocale();
}

}  // namespace Veskar::Core::Localisation
