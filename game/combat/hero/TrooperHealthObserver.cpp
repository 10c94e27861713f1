#include "game/combat/hero/TrooperHealthObserver.h"

#include "engine/assets/Require.h"
#include "engine/assets/Template.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Picture.h"

namespace Veskar::Mirel::Game {

TrooperHealthObserver::TrooperHealthObserver(Canvas& canvas, const Stat& maxHealth) : _maxHealth(maxHealth) {
    SceneObject& bar = Assets::Require<Template>(HpView::TemplatePath).Instantiate(&canvas.GetObject());
    _hpViewInstance = bar.GetComponent<HpView>();
    Reset();
}

void TrooperHealthObserver::OnNext(const DamageObserverParams& hit) {
    _health -= hit.Damage;
    Show();
}

void TrooperHealthObserver::SetEnabled(bool isEnabled) {
    if (_hpViewInstance) _hpViewInstance->GetObject().SetActive(isEnabled);
}

void TrooperHealthObserver::Reset() {
    _health = _maxHealth.GetValue();
    Show();
}

void TrooperHealthObserver::Show() {
    if (_hpViewInstance) _hpViewInstance->FillImage->SetFill(_health / _maxHealth.GetValue());
}

}  // namespace Veskar::Mirel::Game
