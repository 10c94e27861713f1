#pragma once

// The whole game as with `--set debugmenu=on`, in the hands of a tester. It begins in the start-up's first frame.
//
//     const Phone phone;
//     DebugMenuWorld game(phone);
//     game.GoToArena();
//     game.Open("Autobot");
//     game.Press("Enabled");
//     game.ExpectTidyPage("autobot");
//
// A path leads from the open page, or from its "Content", to a widget or to a row that holds one.

#include "qa/debugmenu/DebugMenu.h"
#include "tests/support/shell/Launch.h"

namespace Veskar::Mirel::Game {

class DebugMenuWorld : public Launch {
public:
    using DebugMenuPage = DebugMenuFramework::Implementation::DebugMenuPage;

    explicit DebugMenuWorld(const Phone& phone, LaunchSettings settings = {});

    /// Both close the debug menu first, and go on from wherever the game is. The first arena is won and every feature
    /// is seen; a run that is going on is won, and nobody asks for a rating after it.
    void GoToMenu();
    void GoToArena();

    DebugMenuFramework::UI::DebugMenu& Menu();
    /// Shows the menu on the page with that id, and gives it two frames.
    DebugMenuPage& Open(const std::string& id);
    /// Back to the landing page, and away.
    void Close();

    /// The first of its kind at that path or below it. Throws when there is none.
    template <class T>
    T& Find(std::string_view path) {
        T* found = OnPage(path).GetComponentInChildren<T>(Include::Inactive);
        if (!found) throw Error("There is no such widget at " + std::string(path));
        return *found;
    }
    std::string TextOf(std::string_view path) { return Find<Label>(path).Text(); }
    /// All that the open page shows, a line for each label.
    std::string PageText();

    /// With a finger, after scrolling there.
    void Press(Control& control);
    void Press(std::string_view path) { Press(Find<Control>(path)); }
    /// Replaces the text of a field, and ends the editing.
    void Type(TextInput& field, std::string_view text);
    void Type(std::string_view path, std::string_view text) { Type(Find<TextInput>(path), text); }
    /// An option of a dropdown, by its text.
    void Choose(std::string_view path, std::string_view option);

    /// The screen check, touch sizes aside, at all three sizes. Leaves pictures when GALLERY is set.
    void ExpectTidyPage(const std::string& name);

private:
    SceneObject& OnPage(std::string_view path);
};

}  // namespace Veskar::Mirel::Game
