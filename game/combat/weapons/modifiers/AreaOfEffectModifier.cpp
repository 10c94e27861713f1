#include "game/combat/weapons/modifiers/AreaOfEffectModifier.h"

#include "engine/assets/Assets.h"
#include "engine/assets/Template.h"
#include "engine/physics/Body.h"
#include "game/combat/weapons/modifiers/Transient.h"
#include "game/combat/weapons/projectile/ProjectileScalers.h"

namespace Veskar::Mirel::Game::General {
namespace {

using Weapons::Data::AreaOfEffectModifierData;

constexpr float k_heightAboveGround = 0.05f;

struct LingeringArea final : Transient {
    void OnDisabled() override {
        Dealer->OnHit.Clear();
        Dealer->OnDamageEffective.Clear();
        Dealer->OnDestroyed.Clear();
        Dealer->OnDealt.Clear();
        Transient::OnDisabled();
    }

    // What it was scaled for. Scaling cannot be undone, so it serves again only while the stats are the same.
    float Size = 0;
    float Duration = 0;
    std::shared_ptr<AreaStayDamageDealer> Dealer;
};

void AddTrigger(SceneObject& object, Vector3 centre, float radius) {
    auto* scaler = object.GetComponent<Projectiles::IProjectileSizeScaler>();
    if (scaler) scaler->SetSize(radius);

    auto& sphere = object.AddComponent<SphereCollider>();
    sphere.SetRadius(scaler ? 1 : radius);
    sphere.SetCentre(centre);
    sphere.SetTrigger(true);

    Body& body = object.GetOrAddComponent<Body>();
    body.SetKinematic(true);
    body.SetMass(1);
    body.SetUsesGravity(false);
}

LingeringArea& BuildArea(const Template& model, const AreaOfEffectModifierData& data) {
    SceneObject& object = model.Instantiate({.Rotation = Quaternion::Identity(), .Active = false});
    auto& area = object.AddComponent<LingeringArea>();
    area.Size = data.Size.GetValue();
    area.Duration = data.Duration.GetValue();

    AddTrigger(object, data.Center, area.Size);
    if (auto* scaler = object.GetComponent<Projectiles::IProjectileDurationScaler>())
        scaler->SetDuration(area.Duration);

    area.Dealer = AreaStayDamageDealer::Create(
        {data.Damage.get(), data.Category, object.GetTransform(), data.Layer},
        {data.Delay, area.Duration, data.ForceNotifyHit, data.IsDamageAppliedOnInitialContact},
        object.AddComponent<Interactions::InteractionDefaultController>());

    if (data.CheckOverlapRemoval) {
        auto& checker = object.AddComponent<AreaStayDamageOverlapChecker>();
        checker.SetRadius(data.RadiusOverlap);
        checker.SetDamageCategory(data.Category);
    }
    return area;
}

LingeringArea* TakeFitting(TransientShelf& spares, const AreaOfEffectModifierData& data) {
    while (auto* area = spares.Take<LingeringArea>()) {
        if (area->Size == data.Size.GetValue() && area->Duration == data.Duration.GetValue()) return area;
        area->GetObject().Destroy();
    }
    return nullptr;
}

}  // namespace

AreaOfEffectModifier::AreaOfEffectModifier(const AreaOfEffectModifierData& data)
    : _data(data), _template(Assets::Load<Template>(data.PrefabPath)), _spares(TransientShelf::For(&data)) {}

AreaStayDamageDealer* AreaOfEffectModifier::DoEffect(const HitParams& hit) {
    if (!_template) return nullptr;

    LingeringArea* area = TakeFitting(*_spares, _data);
    if (!area) area = &BuildArea(*_template, _data);

    area->GetTransform().SetPosition(hit.Contact.WithY(k_heightAboveGround));
    area->Dealer->Reset();
    if (auto* checker = area->GetComponent<AreaStayDamageOverlapChecker>()) checker->Renew();
    area->Show(area->Duration, *_spares);
    return area->Dealer.get();
}

}  // namespace Veskar::Mirel::Game::General
