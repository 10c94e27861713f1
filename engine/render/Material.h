#pragma once

// Values that change how things are drawn. They travel with the vertices, so any number of materials share one draw
// call. Code reaches them as members, or by the names that the shader lists:
//
//     "_Color"        Tint          every shader
//     "_Hue"          Flash         Figure, Sprite
//     "_FlashAmount"  FlashAmount   Figure, Sprite
//     "_RimWidth"     RimWidth      Figure
//     "_Unshaded"     Unshaded      Figure
//     "_MainTex"      MainTexture   Sprite, Silhouette

#include <memory>
#include <span>
#include <string_view>

#include "engine/assets/Asset.h"
#include "engine/base/Colour.h"
#include "engine/base/Vector.h"
#include "engine/reflect/Members.h"
#include "engine/render/figures/Lighting.h"
#include "engine/render/painting/Paint.h"

namespace Orvane {

class Sprite;

enum class Shader {
    Sprite,      ///< pictures in their own colours: sprites, lines, particles, widgets
    Figure,      ///< three tones and a rim
    Silhouette,  ///< a picture's shape, filled with the tint
};
ORVANE_ENUM(Shader, Sprite, Figure, Silhouette)

enum class PropertyKind { Float, Whole, Colour, Texture };

struct ShaderProperty {
    std::string_view Name;
    PropertyKind Kind;
};

class Material : public Asset, public std::enable_shared_from_this<Material> {
public:
    Orvane::Shader Shader = Shader::Sprite;
    int DrawOrder = 0;  ///< decides where layer, order and depth of two renderers are equal: the higher is on top

    Colour Tint = Colour::White();
    Colour Flash = Colour::Clear();  ///< covers the colours as far as its alpha says
    float FlashAmount = 0;           ///< covers them with white
    float RimWidth = Lighting::RimWidth;
    int Unshaded = 0;

    Sprite* MainTexture = nullptr;  ///< what a line or trail shows along its length
    Vector2 TextureScale{1, 1};     ///< x: how often it repeats there
    Vector2 TextureOffset;          ///< x: how far it is shifted, in repeats

    /// What renderers without a material of their own use.
    static Material& Default(Orvane::Shader shader);

    /// Whoever is given it as a shared material keeps it alive.
    std::shared_ptr<Material> Copy() const { return Copy(Name()); }
    std::shared_ptr<Material> Copy(std::string name) const;
    /// Takes on everything but the name.
    void CopyValuesFrom(const Material& other);

    std::span<const ShaderProperty> Properties() const;
    bool HasProperty(std::string_view name) const;

    /// A property that the shader does not list, or lists as another kind, reads as zero and cannot be set.
    float GetFloat(std::string_view name) const;
    int GetWhole(std::string_view name) const;
    Sprite* GetTexture(std::string_view name) const;
    void SetColour(std::string_view name, Colour value);

    /// Adds this material's tint and flash. Of several flashes the strongest shows.
    Paint Apply(Paint paint) const;

    ORVANE_MEMBERS(Material, (Asset), Shader, DrawOrder, Tint, Flash, FlashAmount, RimWidth, Unshaded, MainTexture,
                   TextureScale, TextureOffset)
};

}  // namespace Orvane
