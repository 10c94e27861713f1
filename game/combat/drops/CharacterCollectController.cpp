/*
 * Runs in a fixed order on every update: collect what has arrived, search a sphere around the
 * centre for more, then move what is in flight. The steps share one list, to which Search adds
 * through Attract, and from which HandOverArrived and LetGo remove. MoveAll uses its entries
 * unchecked, so it relies on the hand-over having swept out the null ones earlier in the same
 * update.
 */
#include "game/combat/drops/CharacterCollectController.h"

#include <algorithm>

#include "engine/physics/Physics.h"

namespace Veskar::Mirel::Game {

namespace {

constexpr Vector3 k_unreachablePosition{0, -10, 0};
// Replaces a starting distance of 0, by which MoveAll would otherwise divide.
constexpr float k_leastStartDistance = 0.05f;

}  // namespace

CharacterCollectController::CharacterCollectController(Settings settings) : _settings(std::move(settings)) {
    _collectionContainer.reserve(OverlapSize);
}

void CharacterCollectController::OnUpdate(float deltaTime) {
    HandOverArrived();
    // Search and MoveAll use both references unchecked, so this test must stand before them, and
    // after the hand-over, whose effects may change the scene.
    if (!_settings.Target || !_settings.Centre) return LetGo();
    Search();
    MoveAll(deltaTime);
}

void CharacterCollectController::LetGo() {
    for (const CollectionData& entry : _collectionContainer) {
        // Null, for example, when an effect leads here in the middle of a hand-over: the entry
        // being collected has been cleared already and keeps its state.
        if (!entry.Collectable) continue;
        entry.Collectable->SetBeingCollected(false);
        entry.Collectable->SetColliderEnabled(true);
    }
    _collectionContainer.clear();
}

void CharacterCollectController::HandOverArrived() {
    for (std::size_t index = _collectionContainer.size(); index-- > 0 && _settings.Target;) {
        if (index >= _collectionContainer.size()) return;  // the last effect has made it let go of the rest
        ICollectable* collectable = _collectionContainer[index].Collectable.Get();
        if (!collectable) continue;
        if (Distance(collectable->GetTransform().Position(), _settings.Target->Position()) >= _settings.PickupDistance)
            continue;

        // The effect comes last: it may bring this very object out of its pool again, as the loot of a bomb's victim.
        _collectionContainer[index].Collectable = nullptr;
        collectable->SetPosition(k_unreachablePosition);
        collectable->SetBeingCollected(false);
        collectable->SetFound(true);
        collectable->Collect();
    }
    std::erase_if(_collectionContainer, [](const CollectionData& entry) { return !entry.Collectable; });
}

void CharacterCollectController::Search() {
    // Taking the cast out makes it serve a single update.
    const std::optional<PendingCast> cast = std::exchange(_cast, std::nullopt);
    const Vector3 centre = _settings.Centre->Position();
    if (cast) {
        Physics::CollectCollidersInSphere(centre, cast->Radius, _settings.Mask, _found);
    } else {
        // The buffer must have its full size before the query writes into it; the second resize
        // then cuts it to the number found.
        _found.resize(OverlapSize);
        _found.resize(Physics::CollidersInSphere(centre, _settings.CollectRadius->GetValue(), _settings.Mask, _found));
    }

    // Attract marks a pick-up as being collected at once, so a second collider that leads to the
    // same one is refused by Wants.
    for (auto collider = _found.rbegin(); collider != _found.rend(); ++collider)
        if (auto* collectable = (*collider)->GetComponent<ICollectable>(); collectable && Wants(*collectable))
            Attract(*collectable, cast ? cast->Speed : _settings.SpeedModifier);
}

bool CharacterCollectController::Wants(const ICollectable& collectable) const {
    const auto& wanted = _settings.DropsToCollect;
    return !collectable.IsBeingCollected() && (!wanted || std::ranges::count(*wanted, collectable.GetCollectData()));
}

void CharacterCollectController::Attract(ICollectable& collectable, float speedModifier) {
    const float distance = Distance(collectable.GetTransform().Position(), _settings.Target->Position());
    _collectionContainer.push_back(
        {collectable.UntilReturned(), distance > 0 ? distance : k_leastStartDistance, speedModifier});
    collectable.SetBeingCollected(true);
    collectable.SetFound(false);
    collectable.SetColliderEnabled(false);
    collectable.Stop();
}

void CharacterCollectController::MoveAll(float deltaTime) {
    if (_collectionContainer.empty()) return;
    const Vector3 target = _settings.Target->Position();
    const float pace = _settings.MovementSpeed->GetTotalModifier() * deltaTime;
    for (const CollectionData& entry : _collectionContainer) {
        const Vector3 position = entry.Collectable->GetTransform().Position();
        // Begun at 4 metres and now 1 away, it has done 1 - 1/4 = 0.75 of the way. If the target
        // has run off to 5 metres, the share is -0.25, so the curve may be asked for values below
        // 0.
        const float done = 1 - Distance(position, target) / entry.Distance;
        const float way = _settings.SpeedCurve.Evaluate(done) * entry.SpeedModifier * pace;
        entry.Collectable->SetPosition(MoveTowards(position, target, way));
    }
}

}  // namespace Veskar::Mirel::Game
