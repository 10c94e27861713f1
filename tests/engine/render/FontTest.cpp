#include "engine/assets/Assets.h"
#include "engine/render/Font.h"
#include "tests/support/TestWorld.h"

namespace Orvane {
namespace {

TEST(Font, EveryShippedOneOpens) {
    TestWorld world;
    Assets::AddFile("Fonts/FontGroupLibrary.json", "{}");  // no font, and of a class that the engine does not know
    const std::vector<Font*> fonts = Assets::LoadAll<Font>("Fonts");
    ASSERT_FALSE(fonts.empty());
    for (Font* font : fonts) EXPECT_NEAR(font->DigitWidth(), 0.62f, 0.15f) << font->Name();
}

TEST(Font, BorrowsTheLettersItLacks) {
    TestWorld world;
    Font& title = *Assets::Load<Font>("Fonts/Title");
    const std::pair<const char*, const char*> cases[] = {
        {"ö", "Title"}, {"Ж", "TitleCyrillic"}, {"بحر", "Arabic"}, {"の", "Japanese"}, {"물", "Chinese"}};
    for (const auto& [letters, source] : cases) EXPECT_EQ(title.GlyphOf(letters).Source->Name(), source);
}

TEST(Font, JoinsArabicLetters) {
    TestWorld world;
    Font& font = *Assets::Load<Font>("Fonts/Arabic");
    EXPECT_LT(font.GlyphOf("ببب").Advance, 2 * font.GlyphOf("ب").Advance);
}

TEST(Font, OneThatCannotBeOpenedWarnsOnceAndStillMeasures) {
    TestWorld world;
    const std::string shipped = Assets::Load<Font>("Fonts/Chinese")->File;
    const std::pair<std::string, int> cases[] = {{"nowhere.otf", 0}, {shipped, -3}, {"../fonts/" + shipped, 0}};
    for (const auto& [file, face] : cases) {
        Font font;
        font.File = file;
        font.Face = face;
        world.ExpectWarning(file);
        EXPECT_GT(font.GlyphOf("a").Advance + font.GlyphOf("b").Advance, 0);
        EXPECT_EQ(world.CountLogged(file), 1) << file;
    }
}

}  // namespace
}  // namespace Orvane
