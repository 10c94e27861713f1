#include "game/progress/run/RunRecord.h"

#include "engine/assets/Require.h"
#include "engine/base/Global.h"
#include "engine/world/RunReport.h"
#include "game/arena/skills/SkillSystem.h"
#include "game/combat/drops/CollectableController.h"
#include "game/combat/enemies/EnemiesContainerData.h"
#include "game/common/variables/Variables.h"

namespace Veskar::Mirel::Game {
namespace {

struct RunEvents {
    Event<const RunRecord&> OnRunEnded;
    bool HasAnyEnded = false;
};

const char* NameInReport(RunOutcome outcome) {
    switch (outcome) {
        case RunOutcome::Won: return "won";
        case RunOutcome::Lost: return "lost";
        default: return "running";
    }
}

JsonValue StarsByName(const SkillSystem& skills) {
    JsonValue stars = JsonValue::Object();
    for (const SkillEntries& row : {skills.GetActiveSkillLoadoutPanel(), skills.GetPassiveSkillLoadoutPanel()}) {
        for (const SkillEntry& skill : row) stars.Set(skill.Data->Name, skill.State->StarLevel);
    }
    return stars;
}

}  // namespace

RunRecord::RunRecord(const SkillSystem& skills, const std::vector<std::string>& troopers)
    : _skills(skills), _troopers(troopers) {
    auto& enemies = Assets::Require<EnemiesContainerData>();
    enemies.OnRemoved.Subscribe(this, [this](Enemy*) {
        if (_outcome == RunOutcome::Running) ++_kills;
    });

    auto& pickUps = Assets::Require<CollectablesContainerData>();
    pickUps.OnRemoved.Subscribe(this, [this](ICollectable* pickUp) {
        if (_outcome == RunOutcome::Running && pickUp && pickUp->IsFound()) ++_drops;
    });
}

Event<const RunRecord&>& RunRecord::OnRunEnded() {
    return Global<RunEvents>().OnRunEnded;
}

void RunRecord::End(RunOutcome outcome) {
    if (_outcome != RunOutcome::Running) return;
    _outcome = outcome;
    Global<RunEvents>().HasAnyEnded = true;
    Report();
    OnRunEnded().Raise(*this);
}

void RunRecord::AppQuit() {
    if (!Global<RunEvents>().HasAnyEnded) Report();
}

void RunRecord::Report() const {
    const auto& level = Assets::Require<Variables::UIntVariable>(Variables::PlayerLevelPath);
    RunReport::Set("outcome", NameInReport(_outcome));
    RunReport::Set("kills", _kills);
    RunReport::Set("level", level.Value + 1);  // counted from 1, as on the HUD
    RunReport::Set("drops", _drops);
    RunReport::Set("skills", StarsByName(_skills));
    RunReport::Set("troopers", JsonValue::Array({_troopers.begin(), _troopers.end()}));
}

}  // namespace Veskar::Mirel::Game
