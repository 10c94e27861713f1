#pragma once

// Labels that follow the language: its words, its direction and its font.
//
//     { "$type": "LocalisedTyplex", "LocalisedKey": "RESUME", "Style": "@Styles/Button" }
//
// One that code fills has no key. `SetText` looks nothing up: hand it what `Translate` gave. While there is no
// localisation service a key is shown as it stands.

#include <optional>

#include "engine/ui/Label.h"
#include "player/localisation/TextArguments.h"

namespace Veskar::Core::Localisation {

namespace RTLUtils {

bool IsRTLLanguage(std::string_view languageCode);
/// What a label has to be given for a right-to-left text: the text as it is read, since labels join letters and
/// order words by themselves.
inline std::string_view GetFixedRTLText(std::string_view input) {
    return input;
}

}  // namespace RTLUtils

/// All that the two components below do.
class LabelLocaliser {
public:
    std::string LocalisedKey;
    bool Dynamic = false;           ///< the text has places, and waits for `Localise` to fill them
    std::string FontKey;            ///< blank: the name of the label's font
    std::string MaterialPresetKey;  ///< blank: what the name of its material adds to that of the font
    std::string LocaleKey;          ///< a language whose direction and font it keeps; empty for the current one
    bool RealignRTLFromLeftToRight = false;

    virtual ~LabelLocaliser() = default;

    std::string EffectiveLocale() const;
    /// The arguments are kept for the next change of language.
    void Localise(TextArguments properties = {});
    void LocaliseWithKey(std::string key, TextArguments properties = {});
    void UpdateRTLSettingsForEffectiveLocale();

    ORVANE_MEMBERS(LabelLocaliser, (), LocalisedKey, Dynamic, FontKey, MaterialPresetKey, LocaleKey,
                   RealignRTLFromLeftToRight)

protected:
    /// First on waking, so that no frame shows the label in another language.
    void UpdateLocale();
    void Start(const Component& owner);
    void ReturnFont();
    void Write(std::string_view text);

private:
    struct FontEntry {
        std::string Locale;
        std::string Key;
    };

    /// Null when it is gone.
    virtual Label* GetLabel() = 0;

    void FillBlankKeys(const Label& label);
    void UpdateText(const Label& label);
    void UpdateFont(Label& label);
    void HoldFont(const FontEntry& entry);

    std::optional<TextArguments> _cachedProperties;
    std::optional<Anchor> _originalAlignment;  // none until the direction has been set
    std::shared_ptr<Material> _originalMaterial;
    std::optional<FontEntry> _localisedFont;
    std::optional<std::string> _localisedFor;  // the code of the language that it followed last
};

/// Is the label. Its font group is always that of the font it was authored with.
class LocalisedTyplex : public Label, public LabelLocaliser {
public:
    void SetText(std::string_view text) override { Write(text); }

    void OnWake() override;
    void OnStart() override { Start(*this); }
    void OnDestroyed() override { ReturnFont(); }

    ORVANE_MEMBERS(LocalisedTyplex, (Label, LabelLocaliser))

private:
    Label* GetLabel() override { return this; }
};

}  // namespace Veskar::Core::Localisation

namespace Veskar::Framework::Localisation {

/// Drives a plain label: the one named as its "TmpText", else that of its own object.
class LocalisedText : public Component, public Core::Localisation::LabelLocaliser {
public:
    void SetText(std::string_view text) { Write(text); }

    void OnWake() override { UpdateLocale(); }
    void OnStart() override { Start(*this); }
    void OnDestroyed() override { ReturnFont(); }

private:
    Label* GetLabel() override { return _tmpText ? _tmpText.Get() : GetComponent<Label>(); }

    Ref<Label> _tmpText;

    ORVANE_MEMBERS(LocalisedText, (LabelLocaliser), _tmpText)
};

}  // namespace Veskar::Framework::Localisation
