#pragma once

// A text in the world, centred on its object and drawn over the scene, with the markup of `Label`. It needs no canvas.
// Made to come in hundreds: showing, hiding and changing one allocates nothing, and nothing is measured unless a frame
// is drawn.

#include <cstdint>
#include <string>
#include <string_view>

#include "engine/reflect/Members.h"
#include "engine/scene/Component.h"
#include "engine/ui/TextBlock.h"

namespace Orvane {

class Camera;

class WorldLabel : public Component {
public:
    const std::string& Text() const { return _text; }
    void SetText(std::string_view text) { _text = text; }
    Colour GetColour() const { return _colour; }
    void SetColour(Colour colour) { _colour = colour; }
    void SetAlpha(float alpha) { _colour.a = alpha; }
    Font* GetFont() const { return _font ? _font : TextBlock::DefaultFont(); }
    void SetFont(Font* font) { _font = font; }
    float FontSize() const { return _size; }
    void SetFontSize(float metres) { _size = metres; }

    void OnPlayChanged(bool isInPlay) override;

private:
    friend class UiSystem;

    void Draw(WidgetBrush& brush, const Camera& camera);

    std::string _text;
    Font* _font = nullptr;
    float _size = 0.67f;  // metres
    Colour _colour = Colour::FromRgb(0xFFF4DC);
    float _rim = 0.09f;
    Colour _rimColour = Colour::FromRgb(0x0A2029);
    bool _facesCamera = true;

    TextBlock _block;
    int _place = -1;             // in the list of those that are shown
    std::uint64_t _shownAs = 0;  // the latest is on top

    ORVANE_MEMBERS(WorldLabel, (), _text, _font, _size, _colour, _rim, _rimColour, _facesCamera)
};

}  // namespace Orvane
