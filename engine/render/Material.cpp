#include "engine/render/Material.h"

#include <algorithm>

#include "engine/base/Global.h"

namespace Orvane {
namespace {

constexpr ShaderProperty k_tint{"_Color", PropertyKind::Colour};
constexpr ShaderProperty k_flash{"_Hue", PropertyKind::Colour};
constexpr ShaderProperty k_flashAmount{"_FlashAmount", PropertyKind::Float};
constexpr ShaderProperty k_rimWidth{"_RimWidth", PropertyKind::Float};
constexpr ShaderProperty k_unshaded{"_Unshaded", PropertyKind::Whole};
constexpr ShaderProperty k_mainTexture{"_MainTex", PropertyKind::Texture};

constexpr ShaderProperty k_spriteProperties[] = {k_tint, k_flash, k_flashAmount, k_mainTexture};
constexpr ShaderProperty k_figureProperties[] = {k_tint, k_flash, k_flashAmount, k_rimWidth, k_unshaded};
constexpr ShaderProperty k_silhouetteProperties[] = {k_tint, k_mainTexture};

struct ShaderInfo {
    std::string_view Name;
    std::span<const ShaderProperty> Properties;
};

constexpr ShaderInfo k_shaders[] = {
    {"Sprite", k_spriteProperties}, {"Figure", k_figureProperties}, {"Silhouette", k_silhouetteProperties}};

const ShaderInfo& InfoOf(Shader shader) {
    return k_shaders[std::min(static_cast<std::size_t>(shader), std::size(k_shaders) - 1)];
}

struct DefaultMaterials {
    Material ByShader[std::size(k_shaders)];

    DefaultMaterials() {
        for (std::size_t index = 0; index < std::size(ByShader); ++index) {
            ByShader[index].Shader = static_cast<Shader>(index);
            ByShader[index].SetName("Default " + std::string(k_shaders[index].Name));
        }
    }
};

bool Means(const Material& material, std::string_view name, const ShaderProperty& property) {
    return name == property.Name && material.HasProperty(name);
}

}  // namespace

Material& Material::Default(Orvane::Shader shader) {
    return Global<DefaultMaterials>().ByShader[static_cast<int>(shader)];
}

std::shared_ptr<Material> Material::Copy(std::string name) const {
    auto copy = std::make_shared<Material>();
    copy->SetName(std::move(name));
    copy->CopyValuesFrom(*this);
    return copy;
}

void Material::CopyValuesFrom(const Material& other) {
    Shader = other.Shader;
    DrawOrder = other.DrawOrder;
    Tint = other.Tint;
    Flash = other.Flash;
    FlashAmount = other.FlashAmount;
    RimWidth = other.RimWidth;
    Unshaded = other.Unshaded;
    MainTexture = other.MainTexture;
    TextureScale = other.TextureScale;
    TextureOffset = other.TextureOffset;
}

std::span<const ShaderProperty> Material::Properties() const {
    return InfoOf(Shader).Properties;
}

bool Material::HasProperty(std::string_view name) const {
    return std::ranges::any_of(Properties(), [&](const ShaderProperty& property) { return property.Name == name; });
}

float Material::GetFloat(std::string_view name) const {
    return Means(*this, name, k_flashAmount) ? FlashAmount : Means(*this, name, k_rimWidth) ? RimWidth : 0;
}

int Material::GetWhole(std::string_view name) const {
    return Means(*this, name, k_unshaded) ? Unshaded : 0;
}

Sprite* Material::GetTexture(std::string_view name) const {
    return Means(*this, name, k_mainTexture) ? MainTexture : nullptr;
}

void Material::SetColour(std::string_view name, Colour value) {
    if (Means(*this, name, k_tint)) Tint = value;
    if (Means(*this, name, k_flash)) Flash = value;
}

Paint Material::Apply(Paint paint) const {
    paint.Tint = paint.Tint * Tint;
    if (Shader == Shader::Silhouette) return {paint.Tint, paint.Tint.WithAlpha(1)};

    if (Flash.a > paint.Flash.a) paint.Flash = Flash;
    if (FlashAmount > paint.Flash.a) paint.Flash = Colour::White().WithAlpha(FlashAmount);
    return paint;
}

}  // namespace Orvane
