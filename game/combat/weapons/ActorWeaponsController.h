#pragma once

// The weapons of one actor: hero, trooper, enemy or turret. It gives each a scene object, ticks them in the order they
// came, and tells its observers which is the primary one. While it is disabled, none of them searches or fires.

#include "game/combat/weapons/WeaponController.h"
#include "game/common/actors/Observable.h"

namespace Veskar::Mirel::Game {

/// Either may be none.
struct PrimaryWeaponChangedParams {
    Ref<WeaponController> OldWeapon;
    Ref<WeaponController> NewWeapon;
};

struct IPrimaryWeaponProvider {
    virtual ~IPrimaryWeaponProvider() = default;
    /// The observer hears of the last change at once.
    virtual ObserverUnSubscriber<PrimaryWeaponChangedParams> Subscribe(
        Ref<IObserver<PrimaryWeaponChangedParams>> observer) = 0;
    /// The last that was added as primary. One that was removed is still answered until the end of that frame.
    virtual WeaponController* GetPrimary() const = 0;
};

class ActorWeaponsController final : public Component, public IPrimaryWeaponProvider {
public:
    static constexpr const char* MuzzleFlashObjectName = "MuzzleFlash";

    /// Weapons are made below `weaponHolder`, or without one below the actor. Pools and sound are those that the
    /// scene has put into `ServicesData`.
    void Initialise(Transform* weaponHolder, const View::IViewBoundsProvider& viewBoundsProvider);
    void Initialise(Transform* weaponHolder, const WeaponServices& services);

    /// An earlier primary weapon stays, and fires on until it is removed.
    WeaponController& SetPrimaryWeapon(WeaponData& data) { return AddWeapon({&data, true}); }
    WeaponController& AddSecondaryWeapon(WeaponData& data) { return AddWeapon({&data, false}); }
    WeaponController& AddWeapon(WeaponSlot slot);
    /// For one of an authored list: a weapon that cannot be built is named in the log, and stops none of the others.
    void AddListedWeapon(WeaponSlot slot);
    /// The first with this data goes, and its shots and its scene object with it.
    void RemoveWeapon(const WeaponData* data);
    /// Ends the flights of all shots; the weapons stay.
    void Clear();
    /// Removes all weapons.
    void Dispose();

    WeaponController* GetPrimary() const override { return _primary.NewWeapon.Get(); }
    std::vector<WeaponController*> GetSecondary() const;
    const std::vector<Ref<WeaponController>>& GetWeapons() const { return _weaponControllers; }
    ObserverUnSubscriber<PrimaryWeaponChangedParams> Subscribe(
        Ref<IObserver<PrimaryWeaponChangedParams>> observer) override;

    void OnFrame() override;
    void OnPhysicsStep() override;

    Event<WeaponController&> OnWeaponAdded;

private:
    template <class Visit>
    void ForEachWeapon(Visit visit) const;
    template <class Tick>
    void TickWeapons(Tick tick) const;
    void ValidateSlots();
    WeaponController& CreateWeapon(WeaponSlot slot);
    void ReplaceMuzzleFlash(const WeaponData& data);

    std::vector<WeaponSlot> _weaponSlots;
    std::vector<Ref<WeaponController>> _weaponControllers;
    PrimaryWeaponChangedParams _primary;
    Observable<PrimaryWeaponChangedParams> _primaryWeaponObservers;
    Ref<Transform> _weaponHolder;
    std::optional<WeaponServices> _services;

    ORVANE_MEMBERS(ActorWeaponsController, (), _weaponSlots)
};

}  // namespace Veskar::Mirel::Game
