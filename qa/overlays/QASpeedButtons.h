#pragma once

// A panel over the arena, with pages of buttons that give drops, troopers and levels, change the speed of the game and
// end the run. Outside a run only the speed and the paging work.

#include <vector>

#include "engine/ui/Label.h"
#include "engine/ui/controls/Slider.h"
#include "game/combat/drops/DropData.h"
#include "game/common/utils/ServicesData.h"
#include "game/common/variables/Variables.h"

namespace Veskar::Mirel::Game::QA {

class QASpeedButtons final : public Component {
public:
    void OnStart() override;

    void PageLeft() { ShowPage(_contentListIndex - 1); }
    void PageRight() { ShowPage(_contentListIndex + 1); }
    void ToggleHideContent();

    void ModifyTimescale() { UpdateTimeScaleDefault(_sliderObject->Value()); }
    void UpdateTimeScaleDefault(float percent);
    /// Holds until the next pause or resume.
    void UpdateCurrentTimeScale(float percent);
    void OverrideSliderValue(int percent) { _sliderObject->SetValue(static_cast<float>(percent)); }

    void SpawnHealth() { SpawnDrop(_healthDrop); }
    void SpawnMagnet() { SpawnDrop(_magnetDrop); }
    void SpawnBomb() { SpawnDrop(_bombDrop); }
    void SpawnGear() { SpawnDrop(_gearChest); }
    void SpawnGold() { SpawnDrop(_goldDrop); }
    /// 3 is large and 2 medium; any other is small.
    void SpawnSkillLottery(int size);
    void SpawnBeacon() { SpawnDrop(_squadDropData, {0, 1, 20}); }
    void SpawnXPRing();

    void LevelUp();
    void SpawnRandomTrooper();
    void KillTroopers();
    void WinArena();
    void LoseArena();
    /// Moves one enemy to the middle of the world.
    void ResetEnemyPos();

private:
    /// Wraps around at both ends.
    void ShowPage(int index);
    void ShowSpeed(float percent);
    void SpawnDrop(DropData* drop, Vector3 fromHero = Vector3::Zero());

    std::vector<Ref<SceneObject>> _contentPagesList;
    int _contentListIndex = 0;
    Ref<Slider> _sliderObject;
    Ref<Label> _sliderText;

    DropData* _healthDrop = nullptr;
    DropData* _magnetDrop = nullptr;
    DropData* _bombDrop = nullptr;
    DropData* _gearChest = nullptr;
    DropData* _goldDrop = nullptr;
    DropData* _lotterySmall = nullptr;
    DropData* _lotteryMedium = nullptr;
    DropData* _lotteryLarge = nullptr;
    DropData* _squadDropData = nullptr;
    std::vector<DropData*> _dropList;  // of experience
    int _amountOfXpToSpawn = 0;
    ServicesData* _servicesData = nullptr;
    Variables::UIntVariable* _playerLevel = nullptr;

    ORVANE_MEMBERS(QASpeedButtons, (), _contentPagesList, _contentListIndex, _sliderObject, _sliderText, _healthDrop,
                   _magnetDrop, _bombDrop, _gearChest, _goldDrop, _lotterySmall, _lotteryMedium, _lotteryLarge,
                   _squadDropData, _dropList, _amountOfXpToSpawn, _servicesData, _playerLevel)
};

}  // namespace Veskar::Mirel::Game::QA
