/*
 * Opens the stock pages of the debug menu in a running game and checks what they show and what
 * they leave on the device. Results are read from three places: the clipboard, the data folder,
 * and the link that the fixture catches instead of opening. The console tests also write log lines
 * from the test itself and from another thread. The other tests cover screenshots, the time scale,
 * the information pages and the list of stored files, including files that are empty, binary, huge
 * or deleted while listed.
 */
#include <filesystem>
#include <fstream>
#include <thread>

#include "engine/device/Device.h"
#include "qa/debugmenu/DebugMenuService.h"
#include "qa/pages/DevicePages.h"
#include "qa/pages/PersistentStoragePage.h"
#include "tests/support/Files.h"
#include "tests/support/shell/DebugMenuWorld.h"

namespace Veskar::DebugMenuFramework::Pages {
namespace {

using testing::HasSubstr;
using testing::Not;

class BuiltInPage : public testing::Test {
protected:
    BuiltInPage() {
        // The handler keeps a pointer to this fixture, so no link may be opened through it once
        // the fixture is gone.
        Device::Settings().OpenLink = [this](const std::string& address) { link = address; };
    }

    /// The one file of the data folder whose name begins so.
    std::string StoredFile(std::string_view beginning) {
        // The order of a directory listing is unspecified, so the beginning has to fit one file
        // only. An empty result means that there is none.
        for (const auto& file : std::filesystem::directory_iterator(Device::SaveFolder())) {
            if (file.path().filename().string().starts_with(beginning)) return file.path();
        }
        return "";
    }

    // Finds the row by the text of its first label. It has to return void, because FAIL only works
    // in such functions.
    void PressOnFile(std::string_view name, const std::string& button) {
        for (const auto* view : Scenes::FindComponents<Utility::PersistentFileView>()) {
            if (view->GetObject().GetComponentInChildren<Label>()->Text() == name)
                return game.Press(*view->GetObject().FindChild("Buttons/" + button)->GetComponent<Button>());
        }
        FAIL() << name << " is not listed";
    }

    const Mirel::Game::Phone phone;
    Mirel::Game::DebugMenuWorld game{phone};
    std::string link;
};

TEST_F(BuiltInPage, TheConsoleKeepsTheLastLinesOfAnyThreadWhileItIsHidden) {
    game.ExpectWarning("from a worker");
    for (std::size_t line = 0; line <= LogConsole::KeptLines; ++line) Log::Info("line " + std::to_string(line) + ";");
    // Joining makes sure that the worker's line is written before the log is copied. Its tag must
    // come out as plain text.
    std::thread([] { Log::Warning("<color=red> from a worker"); }).join();
    game.Open("Console");

    game.Press("Enabled/Copy");
    EXPECT_THAT(Device::ClipboardText(), HasSubstr("line 500;\n"));
    EXPECT_THAT(Device::ClipboardText(), HasSubstr("Warning: <color=red> from a worker\n"));
    EXPECT_THAT(Device::ClipboardText(), Not(HasSubstr("line 0;")));
    game.Press("Enabled/Send");
    EXPECT_THAT(link, HasSubstr("from%20a%20worker"));
    game.Press("Enabled/Save");
    EXPECT_THAT(ContentOf(StoredFile("Log_")), HasSubstr("from a worker"));

    game.Press("Enabled/Toggle");
    game.Close();
    game.RunFrames();
    const SceneObject& lines = *LogConsole::Instance()->GetObject().FindChild("Panel/Lines/Content");
    // The panel shows 100 rows however many lines are kept. The message of the Save press is in
    // row 0, so the newest lines come first.
    EXPECT_EQ(lines.ChildCount(), 100);
    EXPECT_THAT(lines.Child(0).GetComponent<Label>()->Text(), HasSubstr("Saved the log"));
    LeavePicture("debug-console");
}

TEST_F(BuiltInPage, TheConsoleCanAppearOnAnErrorAndWriteEveryLineToAFile) {
    LogConsole& console = *LogConsole::Instance();
    console.Initialise({.ForceConsoleAppearanceOnError = true, .AutosaveLogsToFile = true});
    Log::Info("calm");
    EXPECT_FALSE(console.IsInPlay());
    game.ExpectError("storm");
    Log::Error("storm");
    EXPECT_TRUE(console.IsInPlay());
    // The file starts with the first line after Initialise. Each line begins with the time, and
    // only the error carries its level.
    EXPECT_EQ(ContentOf(StoredFile("Log.txt")), "0.0 calm\n0.0 Error: storm\n");
}

TEST_F(BuiltInPage, AScreenshotGoesIntoTheDataFolderAndTheGameGoesOn) {
    game.Open("Misc");
    // The small size keeps the numbers easy to check: doubled, 180 by 320 must give a picture of
    // 360 by 640.
    Screen::SetSize({180, 320});
    game.Find<Button>("Scales/Double").Click();
    // The picture is taken about a second after the click: there is no file yet after 0.9, but
    // there is one after 1.1.
    game.Run(0.9);
    EXPECT_EQ(StoredFile("_Screenshot_"), "");
    game.Run(0.2);

    const std::string png = ContentOf(StoredFile("_Screenshot_"));
    // A PNG stores its width in bytes 16 to 19 and its height in bytes 20 to 23, high byte first,
    // so places 18 and 22 give the lower halves: 1 * 256 + 104 = 360 and 2 * 256 + 128 = 640.
    // Without the cast, the byte 128 would be negative where char is signed.
    const auto numberAt = [&](int place) {
        return std::uint8_t(png.at(place)) * 256 + std::uint8_t(png.at(place + 1));
    };
    EXPECT_EQ(numberAt(18), 360);
    EXPECT_EQ(numberAt(22), 640);
}

TEST_F(BuiltInPage, TheTimeScaleHoldsUntilTheNextResume) {
    game.Open("Time Scale");
    EXPECT_EQ(game.TextOf("Scale"), "TimeScale: 0%");
    game.Find<Slider>("Scale").SetValue(2.5);
    EXPECT_EQ(Clock::TimeScale(), 2.5);
    EXPECT_EQ(game.TextOf("Scale"), "TimeScale: 250%");
    // Closing sets the scale back to 1 and does not keep the chosen 2.5.
    game.Close();
    EXPECT_EQ(Clock::TimeScale(), 1);
}

TEST_F(BuiltInPage, LinesAreWrittenOnceHoweverOftenThePageIsOpened) {
    game.Open("Device Info");
    const std::string text = game.PageText();
    EXPECT_THAT(text, HasSubstr("Version: 1.2.0\n"));
    // Opens the page again without closing the menu; lines added a second time would make the text
    // longer.
    game.Menu().OpenPage("Device Info");
    EXPECT_EQ(game.PageText(), text);

    game.Open("Resources");
    EXPECT_THAT(game.PageText(), testing::ContainsRegex("Textures: [1-9].*Components: [1-9]"));
    // A unit is left only above 1024 of it: exactly 1024 KB stays in KB, and 1025 KB becomes 1 MB.
    // TB is the last unit, so 2^60 bytes give 1048576 TB.
    EXPECT_EQ(ResourcePage::FormatMemory(1'048'576), "1024 KB");
    EXPECT_EQ(ResourcePage::FormatMemory(1'049'600), "1 MB");
    EXPECT_EQ(ResourcePage::FormatMemory(std::int64_t{1} << 60), "1048576 TB");
}

TEST_F(BuiltInPage, StoredFilesMayBeEmptyBinaryLargeOrGone) {
    const std::string folder = Device::SaveFolder();
    std::ofstream(folder + "/Empty");
    std::ofstream(folder + "/A note") << "Süß\t& so";
    // The length is given because the text contains a zero byte, at which it would otherwise end.
    // The bytes after PK are shown as dots.
    std::ofstream(folder + "/Large") << std::string("PK\0\xFF\xC3\xBC", 6);
    // Growing the file to 8 GiB fills it with zeros, so viewing and copying must work on a limited
    // part of it.
    std::filesystem::resize_file(folder + "/Large", std::uintmax_t{8} << 30);  // sparse
    game.Open("Persistent Storage");
    EXPECT_THAT(game.PageText(), Not(HasSubstr("Empty")));
    // The file has to exist, or its absence from the page would prove nothing.
    ASSERT_NE(StoredFile("PassPhrase"), "");
    EXPECT_THAT(game.PageText(), Not(HasSubstr("PassPhrase")));

    PressOnFile("A note", "Copy");
    EXPECT_EQ(Device::ClipboardText(), "Süß\t& so");
    PressOnFile("A note", "Send");
    // Each UTF-8 byte is escaped by itself: ü becomes %C3%BC, the tab %09, and the ampersand %26,
    // so that it does not end the body.
    EXPECT_EQ(link, "mailto:?subject=Mirel%20A%20note&body=S%C3%BC%C3%9F%09%26%20so");

    PressOnFile("Large", "View");
    EXPECT_THAT(game.PageText(), testing::AllOf(HasSubstr("Hide Contents"), HasSubstr("PK......"), HasSubstr("…")));
    game.ExpectTidyPage("debug-storage");
    PressOnFile("Large", "Copy");
    EXPECT_NEAR(Device::ClipboardText().size(), Utility::PersistentFileView::MostCopied, 10);

    // The row is still listed after its file is gone. Copying then logs an error and puts a
    // message on the clipboard in place of the content.
    std::filesystem::remove(folder + "/A note");
    game.ExpectError("[PersistentFileView::GetFileData] ");
    PressOnFile("A note", "Copy");
    EXPECT_EQ(Device::ClipboardText(), "No data found in file.");
}

}  // namespace
}  // namespace Veskar::DebugMenuFramework::Pages
