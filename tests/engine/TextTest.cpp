/*
 * Compares what the text classes measure, paint and lay out with sizes, pixels and strings found
 * in another way. Many of the system text tests play two paths against each other, such as
 * measure() against the label's texture, or two paintings that have to match byte for byte, so no
 * stored pictures are needed. The bitmap font tests write a small font with known widths to a
 * temporary folder and expect exact sizes. boxed() and inkOf() serve the first group, the
 * BitmapText fixture the second.
 */
#include "engine/base/Log.h"
#include "engine/director/Director.h"
#include "engine/draw/GLContext.h"
#include "engine/draw/Image.h"
#include "engine/draw/Texture.h"
#include "engine/files/CCFileUtils.h"
#include "engine/node/Scene.h"
#include "engine/platform/View.h"
#include "engine/platform/desktop/DesktopSurface.h"
#include "engine/text/BitmapFont.h"
#include "engine/text/BitmapLabel.h"
#include "engine/text/RightToLeft.h"
#include "engine/text/SystemLabel.h"
#include "engine/text/TextPainter.h"
#include "engine/text/Unicode.h"

#include <gtest/gtest.h>

#include <filesystem>

// GoogleTest finds this through the namespace of Size, so it stays out of the unnamed one below. A
// failed comparison then prints sizes such as 300 x 40.
void PrintTo(const Size& size, std::ostream* out)
{
    *out << size.width << " x " << size.height;
}

namespace
{
const std::string words = "The keep is under attack by three marches from the north";

// A side of 0 in the box leaves that side open: {} lets the text decide both, {200, 0} fixes the
// width and lets the height grow with the lines.
TextDefinition boxed(Size box, HorizontalAlignment horizontal = HorizontalAlignment::left,
                     VerticalAlignment vertical = VerticalAlignment::top)
{
    TextDefinition definition;
    definition.fontSize = 20;
    definition.dimensions = box;
    definition.horizontal = horizontal;
    definition.vertical = vertical;
    return definition;
}

/** The smallest rectangle round what was painted, from the top left. */
Rect inkOf(const TextPainter::Picture& picture)
{
    // The bounds start inside out, so the first painted pixel sets all four of them.
    int left = picture.width;
    int top = picture.height;
    int right = 0;
    int bottom = 0;
    for (int y = 0; y < picture.height; ++y)
    {
        for (int x = 0; x < picture.width; ++x)
        {
            // Each pixel has four bytes and the last is its opacity, so even a faint edge counts
            // as ink.
            if (picture.pixels[(y * picture.width + x) * 4 + 3] == 0)
                continue;
            left = std::min(left, x);
            top = std::min(top, y);
            // Right and bottom lie one past the last painted pixel: ink in columns 3 to 5 gives
            // left 3, right 6 and a width of 3.
            right = std::max(right, x + 1);
            bottom = std::max(bottom, y + 1);
        }
    }
    // In a picture without ink, 8 wide, left is still 8 and right 0. The difference of -8 becomes
    // a width of 0.
    return Rect(left, top, std::max(0, right - left), std::max(0, bottom - top));
}
} // namespace

TEST(SystemLabel, HasTheSizeOfItsPictureRightAfterEverySetter)
{
    SystemLabel* label = SystemLabel::create("Iron", "Helvetica", 24);
    // Asks for the size before the texture, and once more after it, so a setter that only takes
    // effect on drawing would be noticed. The ASSERT leaves just this lambda, and the test goes on
    // with the next setter.
    const auto check = [&](const char* after)
    {
        SCOPED_TRACE(after);
        const Size size = label->getContentSize();
        EXPECT_EQ(SystemLabel::measure(label->getString(), label->getTextDefinition()), size);
        Texture* texture = label->getTexture();
        ASSERT_TRUE(texture);
        EXPECT_EQ(Size(texture->getPixelsWide(), texture->getPixelsHigh()), size);
        EXPECT_EQ(label->getContentSize(), size);
        return;
    };
    check("creation");
    const Size small = label->getContentSize();
    EXPECT_GT(small.width, small.height);
    label->setFontSize(48);
    EXPECT_NEAR(label->getContentSize().width, 2 * small.width, 6);
    check("font size");
    label->setString(words);
    check("text");
    label->setDimensions({300, 0});
    EXPECT_EQ(label->getContentSize().width, 300);
    // The font is twice that of the small label, so a single line would be about 2 * small.height.
    // More than three times means that the text has wrapped.
    EXPECT_GT(label->getContentSize().height, 3 * small.height);
    check("box that grows");
    label->setDimensions({300, 40});
    // With both sides given the box keeps its size, though the text needs more lines than 40
    // pixels can hold.
    EXPECT_EQ(label->getContentSize(), Size(300, 40));
    check("box");
    label->enableStroke({255, 0, 0}, 2);
    check("stroke");
    label->setFontName("No Such Font");
    check("unknown font");
}

// Draws each definition twice on an offscreen surface, once as the label draws itself and once
// from its texture, and compares the two screens byte by byte.
TEST(SystemLabel, LooksLikeItsPictureThoughDrawnWithoutOne)
{
    // The surface has to be current before GLContext::renew() and the director's defaults, which
    // work on the current context.
    const auto surface = DesktopSurface::createOffscreen(320, 200);
    ASSERT_TRUE(surface && surface->makeCurrent());
    GLContext::renew();
    View::shared()->setFrameSize(320, 200);
    View::shared()->setDesignResolution(320, 200);
    Director* director = Director::shared();
    director->setOpenGLView(View::shared());
    director->setGLDefaultValues();
    Scene* scene = Scene::create();
    director->runWithScene(scene);

    TextDefinition stroked = boxed({200, 0}, HorizontalAlignment::center);
    stroked.strokeSize = 2;
    stroked.strokeColor = {200, 30, 0};
    stroked.fillColor = {0, 255, 90};
    const TextDefinition cases[] = {boxed({}), boxed({150, 70}, HorizontalAlignment::right), stroked};
    for (const TextDefinition& definition : cases)
    {
        const auto drawn = [&](bool asPicture)
        {
            scene->removeAllChildren();
            SystemLabel* label = SystemLabel::create(words, definition);
            label->setAnchorPoint({0, 0});
            label->setPosition(10, 10);
            label->setColor({200, 255, 255});
            scene->addChild(label);
            // Handing the label its own texture makes it draw that picture from then on. A new
            // label is made for each round, so the first way of drawing is not affected.
            if (asPicture)
                label->setTexture(label->getTexture());
            director->drawScene();
            return surface->readPixels();
        };
        const std::vector<uint8_t> shapes = drawn(false);
        const std::vector<uint8_t> picture = drawn(true);
        int most = 0;
        int inked = 0;
        for (size_t i = 0; i < shapes.size(); ++i)
        {
            // The bytes are widened to int before the subtraction, so a darker pixel gives a
            // negative number that abs() can turn round.
            most = std::max(most, std::abs(shapes[i] - picture[i]));
            // Looks at the green byte of each pixel only. The fill is bright in green and the
            // stroke has just 30, so this counts letters. Without it two blank screens would pass
            // as equal.
            inked += i % 4 == 1 && shapes[i] > 128;
        }
        EXPECT_LE(most, 8);
        EXPECT_GT(inked, 300);
    }
    // Director and view are shared with the other tests, so the scene is ended with one more loop
    // and the view gets its sizes back. The touch tests reckon with the design size of 640 x 1136.
    director->end();
    director->mainLoop(0);
    director->setOpenGLView(nullptr);
    View::shared()->setDesignResolution(640, 1136);
    View::shared()->setFrameSize(0, 0);
}

// The roomy box is 100 high and its text stands at the bottom, so nothing above the capital can be
// cut off there. If the tight picture were too low, its ink would be lower than the roomy one's.
TEST(SystemLabel, ShowsTheWholeAccentOfACapitalWithoutMovingOtherTexts)
{
    for (const float size : {15.f, 17.f, 19.f, 24.f, 28.f, 30.f, 33.f})
    {
        SCOPED_TRACE(size);
        TextDefinition tight = boxed({});
        TextDefinition roomy = boxed({100, 100}, HorizontalAlignment::left, VerticalAlignment::bottom);
        tight.fontSize = roomy.fontSize = size;
        for (const char* capital : {"\u00c9", "\u00d4"})
            EXPECT_EQ(inkOf(TextPainter::paint(capital, tight)).size.height,
                      inkOf(TextPainter::paint(capital, roomy)).size.height);
    }
    // Only the text that needs it is higher.
    TextDefinition large = boxed({});
    large.fontSize = 28;
    EXPECT_LT(TextPainter::measure("E", large).height, TextPainter::measure("\u00c9", large).height);
}

TEST(SystemLabel, AppliesADefinitionWithoutDrawing)
{
    SystemLabel* label = SystemLabel::create("Iron", "", 24);
    const Size before = label->getContentSize();
    TextDefinition definition = boxed({});
    definition.fontSize = 48;
    // With false the definition is only stored, and the size stays that of the old one.
    label->setTextDefinition(definition, false);
    EXPECT_EQ(label->getContentSize(), before);
    // Even the same text again makes the label apply the waiting definition.
    label->setString("Iron");
    EXPECT_EQ(label->getContentSize(), SystemLabel::measure("Iron", "", 48));
}

TEST(SystemLabel, StaysCroppedUntilTheTextChanges)
{
    SystemLabel* label = SystemLabel::create(words, "", 24);
    label->setTextureRect({0, 0, 50, 20});
    // Fetching the texture must not undo the crop, so this stands before the two checks.
    ASSERT_TRUE(label->getTexture());
    EXPECT_EQ(label->getContentSize(), Size(50, 20));
    EXPECT_EQ(label->getTextureRect(), Rect(0, 0, 50, 20));
    label->setString("Iron");
    EXPECT_EQ(label->getContentSize(), SystemLabel::measure("Iron", "", 24));
}

// Each text ends in, or contains, bytes that form no character: one byte of two, two of three,
// three of four. They are dropped, while whole characters after them stay, as the z in the fourth
// case.
TEST(SystemText, DrawsWhatIsWholeOfACutText)
{
    const struct
    {
        const char* text;
        const char* whole;
    } cases[] = {
        {"Tor\xc3", "Tor"},     {"\xe5\x9f", ""},       {"a\xf0\x9f\x98", "a"},
        {"a\xff z\x80", "a z"}, {"a\xed\xa0\x80", "a"}, // half a surrogate pair
    };
    for (const auto& [text, whole] : cases)
    {
        SystemLabel* label = SystemLabel::create();
        label->setString(text);
        EXPECT_EQ(label->getContentSize(), SystemLabel::measure(whole, "", label->getFontSize())) << whole;
        // Drawing reads the text as well, so it has to get through the broken bytes too.
        label->getTexture();
    }
    EXPECT_EQ(SystemLabel::measure("", "", 20), Size());
}

// Cutting never splits a character. é has 2 bytes, so five bytes hold all of "été"; 城 has 3, and
// as the second sign would end at byte 6, only the first fits. The dragon has 4 and would also end
// at 6, which leaves "ab".
TEST(Utf8, IsCountedAndCutByLetters)
{
    const struct
    {
        std::string text;
        int count;
        std::string firstTwo;
        std::string inFiveBytes;
    } cases[] = {
        {"", 0, "", ""},
        {"Keep", 4, "Ke", "Keep"},
        {"\u00e9t\u00e9s", 4, "\u00e9t", "\u00e9t\u00e9"},
        {"\u57ce\u5821\u3002", 3, "\u57ce\u5821", "\u57ce"},
        {"ab\U0001F409", 3, "ab", "ab"},
        {"\u57ce\xe5\xa0", 2, "\u57ce\xe5\xa0", "\u57ce\xe5\xa0"}, // what a cut has left counts as one
        {"\xe5 z\u57ce", 4, "\xe5 ", "\xe5 z"},                    // and takes nothing from the next
    };
    for (const auto& [text, count, firstTwo, inFiveBytes] : cases)
    {
        EXPECT_EQ(countCharacters(text), count) << text;
        EXPECT_EQ(firstCharacters(text, 2), firstTwo);
        EXPECT_EQ(firstBytes(text, 5), inFiveBytes);
    }
}

TEST(SystemText, ShowsEachAsianLetter)
{
    std::vector<std::vector<uint8_t>> seen;
    for (const char* letter : {"龙", "竜", "ド", "ひ", "용", "왕"})
    {
        seen.push_back(TextPainter::paint(letter, boxed({})).pixels);
        // Letters that the font lacks would all be painted as the same box. The list already holds
        // the new picture, so a count of 1 means that no earlier letter looked like it.
        EXPECT_EQ(std::ranges::count(seen, seen.back()), 1) << letter << " is a box";
    }
}

// Signs of full width are painted as their ordinary twins, nine for nine here: the wide comma
// becomes a comma and U+3000 a blank.
TEST(SystemText, ShowsANarrowTwinOfAWideSign)
{
    const TextPainter::Picture wide = TextPainter::paint("【Ｅｐ～】、\u3000！￥", boxed({}));
    const TextPainter::Picture narrow = TextPainter::paint("[Ep~], !¥", boxed({}));
    EXPECT_EQ(wide.width, narrow.width);
    EXPECT_EQ(wide.pixels, narrow.pixels);
}

// The widths are multiples of one measured word, so the table holds for whatever font is found.
// Blanks at a break or at the end take no room, which is why two words with three blanks fit in
// two lines one word wide. In "a marchesmarches" the long word starts on a line of its own and is
// then split: at 1.9 words that makes 3 lines, where filling up the first would make 2.
TEST(SystemText, WrapsBetweenWordsAndInsideLongOnes)
{
    const float line = SystemLabel::measure("A", "", 20).height;
    const float word = SystemLabel::measure("marches", "", 20).width;
    const struct
    {
        const char* text;
        float width;
        int lines;
    } cases[] = {
        {"marches", word, 1},
        {"marches marches", word * 1.5f, 2},
        {"marches  marches ", word, 2},
        {"marches\nmarches", word * 5, 2},
        {"marches\n\nmarches", word * 5, 3},
        {"marchesmarches", word, 2},
        {"a marchesmarches", word * 1.9f, 3},
        {"城堡城堡", SystemLabel::measure("城堡", "", 20).width, 2},
    };
    // A width may be a fraction, but a picture has whole pixels, so the expected width is rounded
    // up.
    for (const auto& [text, width, lines] : cases)
        EXPECT_EQ(SystemLabel::measure(text, "", 20, {width, 0}), Size(std::ceil(width), line * lines))
            << text;
}

TEST(SystemText, BeginsNoLineWithTheMarksThatFrenchSetsApart)
{
    const float width = SystemLabel::measure("marches marches", "", 20).width;
    // The width holds just the two words. Breaking at the last blank would leave the question mark
    // alone on the second line, so the word before it has to go down with it.
    EXPECT_EQ(TextPainter::paint("marches marches ?", boxed({width, 0})).pixels,
              TextPainter::paint("marches\nmarches ?", boxed({width, 0})).pixels);
}

// The drawn strings hold the joined forms as they stand from left to right. In the first case lam
// and alef merge into one sign, so four letters become three. In the sixth both brackets are
// mirrored as well as swapped, so they still enclose the word.
TEST(SystemText, RunsToTheLeftInArabicAndPersian)
{
    const struct
    {
        const char* what;
        std::u32string text;
        std::u32string drawn; // from the left
    } cases[] = {
        {"joined letters", U"سلام", U"\ufee1\ufefc\ufeb3"},
        {"a letter that does not join the next", U"دود", U"\ufea9\ufeed\ufea9"},
        {"Persian letters", U"پیچ", U"\ufb7b\ufbff\ufb58"},
        {"numbers keep their order", U"قلعة 12:30", U"12:30 \ufe94\ufecc\ufee0\ufed7"},
        {"a name in another text", U"Lord قلعة (7)", U"Lord \ufe94\ufecc\ufee0\ufed7 (7)"},
        {"brackets", U"(قلعة)", U"(\ufe94\ufecc\ufee0\ufed7)"},
        {"Hebrew", U"אב", U"בא"},
    };
    for (const auto& [what, text, drawn] : cases)
    {
        EXPECT_TRUE(RightToLeft::occursIn(text));
        std::u32string joined = text;
        // Joining comes before arranging, because the form of a letter depends on its neighbours
        // in reading order. It changes the string in place, hence the copy.
        RightToLeft::join(joined);
        EXPECT_EQ(RightToLeft::arranged(joined), drawn) << what;
    }
    EXPECT_FALSE(RightToLeft::occursIn(U"Level 7: 城"));
}

TEST(SystemText, IsAlignedInItsBox)
{
    const Size box(300, 100);
    const auto ink = [&](HorizontalAlignment horizontal, VerticalAlignment vertical)
    { return inkOf(TextPainter::paint("HH", boxed(box, horizontal, vertical))); };
    const Rect topLeft = ink(HorizontalAlignment::left, VerticalAlignment::top);
    const Rect middle = ink(HorizontalAlignment::center, VerticalAlignment::center);
    const Rect bottomRight = ink(HorizontalAlignment::right, VerticalAlignment::bottom);
    EXPECT_LT(topLeft.maxX(), 50);
    EXPECT_LT(topLeft.maxY(), 30);
    EXPECT_NEAR(middle.midX(), 150, 2);
    // H has nothing below the baseline while its line keeps room there, so its ink may lie a
    // little off the middle of the box.
    EXPECT_NEAR(middle.midY(), 50, 5);
    EXPECT_GT(bottomRight.minX(), 250);
    EXPECT_GT(bottomRight.minY(), 70);
    // Alignment may move the ink, but not change it.
    EXPECT_EQ(topLeft.size, bottomRight.size);
}

TEST(SystemText, HasAStrokeRoundItsLetters)
{
    TextDefinition definition = boxed({});
    const Rect plain = inkOf(TextPainter::paint("O", definition));
    definition.strokeSize = 3;
    definition.strokeColor = {200, 0, 0};
    const TextPainter::Picture picture = TextPainter::paint("O", definition);
    const Rect stroked = inkOf(picture);
    // A stroke of 3 adds 3 pixels on either side, so 6 in all, give or take the soft edges.
    EXPECT_NEAR(stroked.size.width, plain.size.width + 6, 2);
    EXPECT_NEAR(stroked.size.height, plain.size.height + 6, 2);
    // The pixel lies halfway down and one column inside the ink, because the outermost column may
    // be only partly covered. There the colour has to be that of the stroke alone.
    const auto* edge = &picture.pixels[(static_cast<int>(stroked.midY()) * picture.width +
                                        static_cast<int>(stroked.minX()) + 1) *
                                       4];
    EXPECT_EQ(edge[0], 200);
    EXPECT_EQ(edge[1], 0);
}

TEST(SystemText, OfAMegabyteIsCutToWhatATextureHolds)
{
    std::string text;
    while (text.size() < 1024 * 1024)
        text += words + (text.size() % 3 ? " " : "\n");
    // Without a box the lines pile up as they are, and with one they are wrapped at 600 first.
    // Both ways the text would be far higher than 4096.
    for (const Size& box : {Size(), Size(600, 0)})
    {
        SystemLabel* label = SystemLabel::create(text, "", 20, box);
        EXPECT_LE(label->getContentSize().width, 4096);
        EXPECT_LE(label->getContentSize().height, 4096);
        EXPECT_TRUE(label->getTexture());
    }
}

namespace
{
/** A font of squares: A is 10 wide, B 20, the blank 5; a line is 30 high. */
class BitmapText : public testing::Test
{
protected:
    void SetUp() override
    {
        // The process number keeps test programs that run side by side out of each other's folder.
        folder = std::filesystem::temp_directory_path() / ("font" + std::to_string(getpid()));
        std::filesystem::create_directories(folder);
        const std::vector<unsigned char> pixels(64 * 64 * 4, 255);
        Image image;
        ASSERT_TRUE(image.initWithPixels(pixels.data(), 64, 64, true));
        ASSERT_TRUE(image.saveToFile(folder / "squares.png"));
        font = write("squares.fnt", good);
        // The sink gets the counter as its context, since a lambda without captures cannot reach
        // the fixture. It is set last, so what the set-up logs is not counted.
        Log::setSink([](LogLevel, const char*, void* lines) { ++*static_cast<int*>(lines); }, &logLines);
    }
    void TearDown() override
    {
        // The sink points at logLines, which goes with the fixture, so it has to be taken away
        // here. The cache is emptied because the next test writes its font to the same path.
        Log::setSink(nullptr, nullptr);
        BitmapFont::purgeCache();
        std::filesystem::remove_all(folder);
    }
    std::string write(const char* name, const std::string& content) const
    {
        EXPECT_TRUE(CCFileUtils::writeFile(folder / name, content));
        return folder / name;
    }

    // The first line ends in \r\n and the others in \n, so the reader has to accept both.
    const std::string good = "font size=30 lineHeight=30 base=24 page=squares.png scaleW=64 scaleH=64\r\n"
                             "char id=65 x=0 y=0 width=10 height=20 xoffset=0 yoffset=4 xadvance=10\n"
                             "char id=66 x=12 y=2 width=20 height=20 xoffset=1 yoffset=4 xadvance=20\n"
                             "char id=32 x=0 y=0 width=0 height=0 xoffset=0 yoffset=0 xadvance=5\n"
                             "kerning first=65 second=66 amount=-3\n";
    std::filesystem::path folder;
    std::string font;
    int logLines = 0;
};
} // namespace

TEST_F(BitmapText, FontTellsWhatItsFileSays)
{
    BitmapFont* read = BitmapFont::fontWithFile(font);
    ASSERT_TRUE(read);
    // The second request gives the same object, from the cache.
    EXPECT_EQ(read, BitmapFont::fontWithFile(font));
    EXPECT_EQ(read->getLineHeight(), 30);
    EXPECT_EQ(read->getAtlasName(), folder / "squares.png");
    EXPECT_EQ(read->getGlyphs().size(), 3u);
    ASSERT_TRUE(read->glyph('B'));
    EXPECT_EQ(read->glyph('B')->rect, Rect(12, 2, 20, 20));
    EXPECT_EQ(read->glyph('B')->xOffset, 1);
    EXPECT_EQ(read->glyph('B')->yOffset, 4);
    EXPECT_EQ(read->glyph('B')->xAdvance, 20);
    // A pair is looked up by first * 65536 + second, here 4259906 for A before B.
    EXPECT_EQ(read->getKerningTable().at(65 * 65536 + 66), -3);
    EXPECT_FALSE(read->hasCharacter('C'));
}

TEST_F(BitmapText, MissingOrDamagedFontIsOneLogLineAndNull)
{
    // The binary text needs its length of 4, because it begins with a zero byte. Of the 60 bytes
    // taken from the last file 37 are the kerning line, and the line before it then ends at
    // "xoffset=".
    const std::string cases[] = {
        folder / "none.fnt",
        write("empty.fnt", ""),
        write("binary.fnt", std::string("\0\1\2\xff", 4)),
        write("number.fnt", "font size=30 lineHeight=30 page=squares.png\nchar id=65 x=zero\n"),
        write("cut.fnt", good.substr(0, good.size() - 60)),
    };
    for (const std::string& file : cases)
    {
        logLines = 0;
        EXPECT_FALSE(BitmapLabel::create("A", file)) << file;
        EXPECT_EQ(logLines, 1) << file;
    }
}

// A width of -1 sets no limit. "AB" is 10 + 20 - 3 = 27 wide. "AA AA" needs 20 + 5 + 20 = 45, so
// it fits in 100 and breaks at 40, where the blank no longer counts. A line break at the very end
// adds no line.
TEST_F(BitmapText, LabelIsAsLargeAsItsLines)
{
    const struct
    {
        const char* text;
        float width;
        bool breaksWords;
        Size size;
    } cases[] = {
        {"", -1, false, {}},
        {"AA", -1, false, {20, 30}},
        {"AB", -1, false, {27, 30}}, // kerning
        {"AA\nB\n", -1, false, {20, 60}},
        {"A?A", -1, false, {20, 30}}, // a character that the font lacks
        {"AA AA", 100, false, {45, 30}},
        {"AA AA", 40, false, {20, 60}},
        {"AA AA", 5, false, {20, 60}}, // a word is longer than the line
        {"AAAA", 20, false, {40, 30}},
        {"AAAA", 20, true, {20, 60}},
        {"A\xc3", -1, false, {10, 30}}, // cut inside a character
    };
    for (const auto& [text, width, breaksWords, size] : cases)
    {
        SCOPED_TRACE(text);
        BitmapLabel* label = BitmapLabel::create("", font, width);
        ASSERT_TRUE(label);
        // Set before the text, so the layout that is measured already follows it.
        label->setLineBreakWithoutSpace(breaksWords);
        label->setString(text);
        EXPECT_EQ(label->getContentSize(), size);
        EXPECT_STREQ(label->getString(), text);
    }
}

TEST_F(BitmapText, LabelWrapsAtItsWidthOnScreen)
{
    BitmapLabel* label = BitmapLabel::create("AA AA", font, 40);
    EXPECT_EQ(label->getContentSize(), Size(20, 60));
    label->setScale(0.5f);
    // On screen the line is now 45 * 0.5 = 22.5 wide and fits in 40. The content size is still
    // given unscaled. At a scale of 1 it breaks again.
    EXPECT_EQ(label->getContentSize(), Size(45, 30));
    label->setScaleX(1);
    EXPECT_EQ(label->getContentSize(), Size(20, 60));
}
