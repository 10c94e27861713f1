// Each page in a game of its own: opened in the start-up, in an arena and in the menu after it, checked, and each of
// its controls worked. `GALLERY=/tmp ./test PageSweep` leaves pictures; `SOAK=1` works long lists to their ends.

#include <filesystem>
#include <map>
#include <set>

#include "engine/assets/Require.h"
#include "engine/base/Casts.h"
#include "engine/base/Format.h"
#include "engine/base/Text.h"
#include "engine/device/Device.h"
#include "engine/inspection/ScreenCheck.h"
#include "engine/ui/controls/Dropdown.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/controls/Toggle.h"
#include "qa/debugmenu/FilteredListView.h"
#include "tests/support/Files.h"
#include "tests/support/Screens.h"
#include "tests/support/Soak.h"
#include "tests/support/shell/DebugMenuWorld.h"

namespace Veskar::Mirel::Game {
namespace {

/// A control that is there to cause an error. Without a text it would end the process, and is left alone.
struct Troublemaker {
    std::string_view Path;  // a part of it
    std::string_view Error;
};

const std::vector<Troublemaker> k_troublemakers = {{"UnhandledException", "forced from the debug menu"}};

constexpr std::string_view k_pagesFolder = "Prefabs/Debug/Pages/";

std::vector<std::string> PageFiles() {
    std::set<std::string> names;
    for (const auto& file :
         std::filesystem::directory_iterator(Format("{0}/{1}", Device::ShippedFolder(), k_pagesFolder)))
        names.insert(file.path().stem());
    return {names.begin(), names.end()};
}

class PageSweep : public testing::TestWithParam<std::string> {
protected:
    PageSweep() { _game.AllowAnyLog(); }  // errors are looked at here, to name the control

    void Visit(const std::string& place) {
        SCOPED_TRACE("in the " + place);
        ExpectNoError("on the way");
        _page = _game.Open(_id);
        ExpectNoError("on opening");
        CheckAtEverySize(place);

        Screen::SetSize({180, 320});  // a screenshot at full size takes seconds
        _worked.clear();
        while (Control* control = NextControl()) Work(*control);
        CheckAtEverySize(place + "-worked");
        _game.Close();
        _game.Run(1);
        ExpectNoError("after closing");
    }

    const Phone _phone;
    DebugMenuWorld _game{_phone};

private:
    std::vector<Control*> Controls() const { return _page->GetObject().GetComponentsInChildren<Control>(); }

    /// Plain buttons come last, since they act on what was typed or chosen.
    Control* NextControl() {
        std::vector<Control*> controls = Controls();
        std::ranges::stable_partition(controls, [](Control* it) {
            return !As<Button>(it) || it->GetComponent<DebugMenuFramework::UI::ClickableListMenuItem>();
        });

        // The entries of a list share a path, and are told apart by their order.
        const int mostOfAList = SoakSize(6, 500);
        std::map<std::string, int> seen;
        for (Control* control : controls) {
            const std::string path = control->GetObject().Path();
            const int number = seen[path]++;
            if (number < mostOfAList && control->IsResponsive() && _worked.emplace(path, number).second) return control;
        }
        return nullptr;
    }

    void Work(Control& control) {
        const std::string path = control.GetObject().Path();
        for (const Troublemaker& troublemaker : k_troublemakers) {
            if (!Contains(path, troublemaker.Path)) continue;
            if (troublemaker.Error.empty()) return;
            _allowedErrors.push_back(troublemaker.Error);
        }

        Guarded([&] {
            if (auto* button = As<Button>(&control)) button->Click();
            if (auto* toggle = As<Toggle>(&control)) toggle->SetOn(!toggle->IsOn());
            if (auto* slider = As<Slider>(&control))
                slider->SetValue(Lerp(slider->MinValue(), slider->MaxValue(), 0.6f));
            if (auto* dropdown = As<Dropdown>(&control)) dropdown->SetValue(dropdown->Value() == 0 ? 1 : 0);
            if (auto* field = As<TextInput>(&control)) Fill(*field);
        });
        _game.RunFrames(2);

        // One that puts the menu away has its effect in the game.
        if (!_game.Menu().IsInPlay()) _game.Run(1.5);
        if (!_page->GetObject().IsActive()) _game.Open(_id);
        ExpectNoError("after " + path);
    }

    /// A filter is emptied again, or what it hides would never be worked.
    void Fill(TextInput& field) {
        const std::size_t shownBefore = Controls().size();
        _game.Type(field, "2");
        if (Controls().size() < shownBefore) _game.Type(field, "");
    }

    void ExpectNoError(const std::string& moment) {
        for (; _linesRead < _game.Entries().size(); ++_linesRead) {
            const LogEntry& entry = _game.Entries()[_linesRead];
            const auto isMeant = [&](std::string_view text) { return Contains(entry.Message, text); };
            if (entry.Level >= LogLevel::Error && std::ranges::none_of(_allowedErrors, isMeant))
                ADD_FAILURE() << moment << ": " << entry.Trace;
        }
    }

    /// Only the menu is judged: what a control has laid over it covers it on purpose.
    void CheckAtEverySize(const std::string& moment) {
        const std::string menu = _game.Menu().Name() + "/";
        for (const Vector2Int size : UsualScreenSizes) {
            Screen::SetSize(size);
            _game.RunFrames();
            const std::string name = Format("page-{0}-{1}-{2}", GetParam(), moment, size.y);
            LeavePicture(name);
            for (const Finding& finding : FindingsFor(Audience::Testers)) {
                const bool isCovered = finding.What == Flaw::Unreachable && !Contains(finding.Remark, menu);
                if (finding.Path.starts_with(menu) && !isCovered) ADD_FAILURE() << name << ": " << finding;
            }
        }
    }

    const std::string _id =
        Assets::Require<DebugMenuWorld::DebugMenuPage>(std::string(k_pagesFolder) + GetParam()).GetID();
    Ref<DebugMenuWorld::DebugMenuPage> _page;
    std::set<std::pair<std::string, int>> _worked;
    std::vector<std::string_view> _allowedErrors;
    std::size_t _linesRead = 0;
};

TEST_P(PageSweep, WorksEverywhere) {
    Visit("startup");
    ASSERT_NO_FATAL_FAILURE(_game.GoToArena());
    _game.Run(2);
    Visit("arena");
    ASSERT_NO_FATAL_FAILURE(_game.GoToMenu());
    Visit("menu");
}

INSTANTIATE_TEST_SUITE_P(Pages, PageSweep, testing::ValuesIn(PageFiles()), [](const auto& it) { return it.param; });

}  // namespace
}  // namespace Veskar::Mirel::Game
