#include "engine/render/Font.h"
#include "engine/ui/TextBlock.h"
#include "tests/support/UiWorld.h"

namespace Orvane {
namespace {

struct Texts : testing::Test {
    TestWorld world;
    TextReading reading{TextBlock::DefaultFont()};
    TextBlock block;

    TextBlock& Read(std::string_view text) {
        block.Read(text, reading);
        return block;
    }
    float WidthOf(std::string_view text) { return Read(text).UnbrokenWidth(); }
};

TEST_F(Texts, MarkupVanishesAndAllElseStays) {
    const std::pair<const char*, const char*> cases[] = {
        {"<color=#FF0000>3</color>/5", "3/5"},
        {"<color=red>never closed", "never closed"},
        {"lone</color> end", "lone end"},
        {"one<br>two\n\nthree", "one\ntwo\n\nthree"},
        {"<sprite name=Gem> 5 <sprite name=\"Gold\">", "\uFFFC 5 \uFFFC"},
        {"<sprite name=Nothing>5", "5"},
        {"1 < 2 <b> <color=#XYZ> <color", "1 < 2 <b> <color=#XYZ> <color"},
        {"cut \xE3\x81", "cut \xE3\x81"},
    };
    for (const auto& [text, seen] : cases) EXPECT_EQ(Read(text).VisibleText(), seen);
}

TEST_F(Texts, ColoursNest) {
    std::string colours;
    for (const TextPiece& piece : Read("a<color=yellow>b<color=#11223380>c</color>d</color>e").Pieces())
        colours += piece.MarkedColour ? piece.MarkedColour->ToHex() : "-";
    EXPECT_EQ(colours, "-#FFFF00#11223380#FFFF00-");
}

TEST_F(Texts, LinesBreakWhereTheScriptAllows) {
    const struct {
        const char *Text, *Widest, *Seen;
    } cases[] = {
        {"the tide is out", "the tide", "the tide\nis out"},
        {"mmmmmmm ii", "mmmm", "mmmm\nmmm ii"},
        {"潮水退去了", "潮水退去", "潮水退去\n了"},
        {"灯りが揺れる。海", "灯りが揺れる", "灯りが\n揺れる。海"},
        {"4回以内にアンコモン", "4回以内にアン", "4回以内に\nアンコモン"},
        {"合成：オン", "合成：オ", "合成：\nオン"},
        {"「はい」を押すと", "「はい」を押す", "「はい」を\n押すと"},
        {"点“接受”后", "点“接受", "点“接\n受”后"},
        {"ab", "", "a\nb"},
    };
    for (const auto& [text, widest, seen] : cases) {
        const float width = WidthOf(widest);
        Read(text).Break(width);
        EXPECT_EQ(block.VisibleText(), seen);
    }
}

TEST_F(Texts, ShrinksNoMoreThanItMustAndMay) {
    Read("Evolution").Fit({100, 100}, 40, 10, true);
    EXPECT_EQ(block.Lines().size(), 1u);
    EXPECT_THAT(block.Width() * block.FittedSize(), testing::AllOf(testing::Gt(90), testing::Le(100)));

    block.Fit({100, 100}, 40, 30, false);
    EXPECT_EQ(block.FittedSize(), 30);
    block.Fit({400, 40}, 40, 10, true);
    EXPECT_EQ(block.FittedSize(), 40);
}

TEST_F(Texts, ShortTextsBreakWhereTheyReadWell) {
    const struct {
        const char *Text, *Widest, *Seen;
    } cases[] = {
        {"Waves shove the crowd far away.", "Waves shove the crowd far", "Waves shove the\ncrowd far away."},
        {"It is late. The lamp is lit.", "It is late. The lamp is", "It is late.\nThe lamp is lit."},
        {"No. The lamp is lit at night.", "No. The lamp is lit at", "No. The lamp\nis lit at night."},
        {"The lamp is lit.<br>At last.", "The lamp is lit. At last.", "The lamp is lit.\nAt last."},
    };
    for (const auto& [text, widest, seen] : cases) {
        const float width = WidthOf(widest) * 10;
        Read(text).Fit({width, 100}, 10, 10, true);
        EXPECT_EQ(block.VisibleText(), seen);
    }
}

TEST_F(Texts, WhatStillDoesNotFitIsCut) {
    const struct {
        const char *Text, *Widest;
        float Height;
        bool Wraps;
        const char* Seen;
    } cases[] = {
        {"the tide is out", "the tide is out", 5, false, "the tide is out"},
        {"the tide is out", "the ti…", 10, false, "the ti…"},
        {"the tide is out", "the …", 10, false, "the…"},
        {"the tide is out again", "the tide", 22, true, "the tide\nis out…"},
        {"the tide is out at", "the tide is…", 10, true, "the tide is…"},
        {"the tide is out", "the tide", 22, true, "the tide\nis out"},
        {"the tide\nis", "the ti…", 22, false, "the ti…\nis"},
        {"tide\n", "tide", 10, true, "tide\n"},
        {"tide", "", 10, false, "…"},
    };
    for (const auto& [text, widest, height, wraps, seen] : cases) {
        const float width = WidthOf(widest) * 10 + 0.5f;
        Read(text).Fit({width, height}, 20, 10, wraps);
        EXPECT_EQ(block.VisibleText(), seen);
        EXPECT_EQ(block.IsCut(), std::string_view(seen).find("…") != std::string_view::npos) << seen;

        block.Fit({1000, 1000}, 20, 10, wraps);
        EXPECT_EQ(block.VisibleText(), text) << "with room it is whole again";
    }

    reading.RightToLeft = true;
    const float width = WidthOf("واحد …");
    Read("واحد اثنان").Fit({width, 1}, 1, 0, false);
    EXPECT_EQ(block.VisibleText(), "…واحد");
}

TEST_F(Texts, PairsAreKernedButDigitsInCellsAreNot) {
    EXPECT_LT(WidthOf("AV"), WidthOf("A") + WidthOf("V") - 0.02f);
    EXPECT_LT(WidthOf("11:17"), WidthOf("08:00"));
    reading.EqualDigits = true;
    EXPECT_FLOAT_EQ(WidthOf("11:17"), WidthOf("08:00"));
}

TEST_F(Texts, RightToLeftWordsAreTurnedButNumbersAndLatinAreNot) {
    const std::string one = "واحد", two = "اثنان";
    EXPECT_EQ(Read("a " + one + " " + two + " b").VisibleText(), "a " + two + " " + one + " b");
    reading.RightToLeft = true;
    EXPECT_EQ(Read(one + " 1,240% " + two + " (Lantern Flats)!").VisibleText(),
              "!(Lantern Flats) " + two + " 1,240% " + one);
    EXPECT_EQ(Read("/ 03:00").VisibleText(), "/ 03:00");
    EXPECT_EQ(Read("Rapid fire!").VisibleText(), "Rapid fire!");
}

}  // namespace
}  // namespace Orvane
