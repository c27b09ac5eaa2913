/*
 * Draws sprites with special shaders into a small offscreen target and compares single pixels with
 * computed colours. A test makes a texture from a paint function or from two pictures, wraps it in
 * a sprite and draws it; draw() replaces the image that at() reads, so a pixel belongs to the
 * latest drawing. Moving effects are drawn repeatedly while time is passed between the drawings,
 * and their motion is judged by where a bright line is found.
 */
#include "Ext/CCSafeObject.h"
#include "Ext/GUI/CCFlagWaveSprite.h"
#include "Ext/GUI/CCGraySprite.h"
#include "Ext/GUI/FilterSprite.h"
#include "Ext/GUI/SaoGuangEffectSprite.h"
#include "Ext/GUI/ShaderUtils.h"
#include "Ext/GUI/SpriteBlur.h"
#include "engine/action/Action.h"
#include "engine/director/NotificationCentre.h"
#include "engine/draw/Image.h"
#include "engine/draw/PictureFile.h"
#include "engine/draw/RenderTexture.h"
#include "engine/draw/SpriteFrame.h"
#include "engine/draw/SpriteFrameCache.h"
#include "engine/draw/Texture.h"
#include "engine/files/CCFileUtils.h"
#include "engine/node/Scene.h"
#include "kit/Screen.h"

#include <filesystem>
#include <unistd.h>

namespace
{
// Both the edge of the drawing target and that of most pictures, so that one texel falls on one
// pixel and expected columns can be given directly.
constexpr int side = 60;

/** Judges sprites by the pixels that they give. */
class ShaderSprites : public Screen
{
protected:
    using Paint = Color4B (*)(int x, int y);

    static Texture* picture(int size, Paint paint)
    {
        std::vector<uint8_t> bytes;
        for (int i = 0; i < size * size; ++i)
        {
            // Painted row by row: the remainder gives the column and the quotient the row. Index
            // 75 at size 60 is x 15, y 1.
            const Color4B color = paint(i % size, i / size);
            bytes.insert(bytes.end(), {color.r, color.g, color.b, color.a});
        }
        auto* texture = autoreleased(new Texture);
        texture->initWithData(bytes.data(), true, size, size, Size(1, 1) * static_cast<float>(size));
        texture->setSmooth(false);
        return texture;
    }
    static SpriteFrame* frame(Texture* texture, const Rect& rect = {0, 0, side, side})
    {
        return SpriteFrame::createWithTexture(texture, rect);
    }
    static Color4B brown(int, int) { return {200, 100, 50, 255}; }
    static Color4B halfClear(int x, int)
    {
        // The clear half keeps its colour, so a shader that ignores alpha would show it.
        return {200, 100, 50, static_cast<uint8_t>(x < side / 2 ? 0 : 255)};
    }
    /** The same colour whose alpha lies in a second picture. */
    static Texture* apart()
    {
        PictureFile file;
        file.colors = {2, 1, PictureFile::Format::rgb, {200, 100, 50, 200, 100, 50}};
        // The right pixel has 255 in its red channel alone, so the alpha has to be taken from red;
        // from green or blue the whole picture would be clear.
        file.alpha = {2, 1, PictureFile::Format::rgb, {0, 0, 0, 255, 0, 0}};
        auto* texture = autoreleased(new Texture);
        EXPECT_TRUE(texture->initWithPicture(std::move(file), ""));
        texture->setSmooth(false);
        // Both pictures are only two pixels wide and get stretched to 60. Smoothing either would
        // blend the halves instead of leaving a hard edge at the middle.
        texture->getAlphaTexture()->setSmooth(false);
        return texture;
    }

    void draw(Node* node)
    {
        RenderTexture* target = RenderTexture::create(side, side);
        target->beginWithClear(0, 0, 0, 0);
        target->drawNode(node);
        target->end();
        image = target->newImage();
    }
    void drawFromCorner(Node* node)
    {
        // With the anchor in its corner a sprite at the origin fills the target. Anchored at its
        // centre, only a quarter of it would fall inside.
        node->setAnchorPoint({0, 0});
        draw(node);
    }
    /** From the upper left. */
    Color4B at(int x, int y) const
    {
        // Four bytes a pixel, rows without padding: at(45, 30) starts at byte (30 * 60 + 45) * 4 =
        // 7380. Nothing checks the range, so x and y must stay below side.
        const uint8_t* pixel = image->getData() + (y * side + x) * 4;
        return {pixel[0], pixel[1], pixel[2], pixel[3]};
    }
    // The tolerance absorbs the rounding of shader arithmetic to whole bytes; the message prints
    // the colour found, since a failed truth test wouldn't show it.
    static void expectNear(const Color4B& is, const Color4B& wanted, const std::string& what,
                           int tolerance = 3)
    {
        EXPECT_TRUE(std::abs(is.r - wanted.r) <= tolerance && std::abs(is.g - wanted.g) <= tolerance &&
                    std::abs(is.b - wanted.b) <= tolerance && std::abs(is.a - wanted.a) <= tolerance)
            << what << ": " << int(is.r) << " " << int(is.g) << " " << int(is.b) << " " << int(is.a);
    }

    Image* image = nullptr;
};
} // namespace

TEST_F(ShaderSprites, AGrayOneIgnoresItsColourAndOpacity)
{
    for (Texture* texture : {picture(side, halfClear), apart()})
    {
        CCGraySprite* gray =
            CCGraySprite::createWithSpriteFrame(frame(texture, {{}, texture->getContentSize()}));
        // Stretches either texture over the whole target: the first keeps scale 1, the one of 2 x
        // 1 gets 30 and 60.
        gray->setScale(side / texture->getContentSize().width, side / texture->getContentSize().height);
        gray->setColor({255, 0, 0});
        gray->setOpacity(0);
        drawFromCorner(gray);
        // The usual luma weights give 0.299 * 200 + 0.587 * 100 + 0.114 * 50 = 124. An opacity of
        // 0 would have hidden it and a red tint would have coloured it.
        expectNear(at(45, 30), {124, 124, 124, 255}, "right half");
        EXPECT_EQ(at(15, 30).a, 0);
    }
    EXPECT_FALSE(CCGraySprite::createWithSpriteFrame(nullptr));
    EXPECT_FALSE(CCGraySprite::create("missing.png"));
    expectLog("Invalid spriteFrameName: missing.png");
    EXPECT_FALSE(CCGraySprite::createWithSpriteFrameName("missing.png"));
}

TEST_F(ShaderSprites, AFilterBrightensFlattensAndBleaches)
{
    struct Case
    {
        Color3B color;
        float brightness, contrast, saturation;
        Color4B shown;
    };
    // The third case shows the order: contrast pulls towards the middle, then brightness is added.
    // Red becomes 200 * 0.5 + 127.5 * 0.5 + 0.2 * 255 = 215. In the fourth the colour multiplies,
    // so its green of 0 removes green.
    const Case cases[] = {{{255, 255, 255}, 0, 1, 1, {200, 100, 50, 255}},
                          {{255, 255, 255}, 0, 1, 0, {127, 127, 127, 255}},
                          {{255, 255, 255}, 0.2f, 0.5f, 1, {215, 165, 140, 255}},
                          {{255, 0, 255}, 0, 1, 1, {200, 0, 50, 255}}};
    // All in one drawing, as they share their program.
    Node* row = Node::create();
    Texture* texture = picture(side, brown);
    for (const Case& one : cases)
    {
        FilterSprite* sprite = FilterSprite::createWithSpriteFrame(frame(texture, {0, 0, 10, side}));
        sprite->setAnchorPoint({0, 0});
        // The number of children is read before this sprite is added, so the strips start at 0,
        // 10, 20 and 30. The check below samples each in its middle, at 5, 15, 25 and 35.
        sprite->setPosition(static_cast<float>(row->getChildrenCount() * 10), 0);
        sprite->setParam(one.color, one.brightness, one.contrast, one.saturation);
        row->addChild(sprite);
    }
    draw(row);
    for (int i = 0; i < 4; ++i)
        expectNear(at(i * 10 + 5, 30), cases[i].shown, std::to_string(i));

    FilterSprite* swapped = FilterSprite::createWithSpriteFrame(frame(picture(side, halfClear)));
    // This matrix is its own transpose, so the check doesn't depend on rows or columns being
    // written first.
    swapped->setFilterMat({0, 0, 1, 0, 0, 1, 0, 0, 1, 0, 0, 0, 0, 0, 0, 1});
    drawFromCorner(swapped);
    expectNear(at(45, 30), {50, 100, 200, 255}, "red and blue change places");
    EXPECT_EQ(at(15, 30), Color4B(0, 0, 0, 0));
    EXPECT_FALSE(FilterSprite::createWithSpriteFrameName("missing.png"));
}

TEST_F(ShaderSprites, AColourMatrixIsWrittenRowByRow)
{
    // Each group of four numbers makes one output channel from red, green, blue and alpha. Green
    // becomes 1 * 200 and blue 0.5 * 100 = 50, while red takes the full alpha, 255. Read by
    // columns, red would come out as 100.
    float matrix[] = {0, 0,    0, 1, 1, 0, 0, 0,
                      0, 0.5f, 0, 0, 0, 0, 0, 1}; // red full, green from red, blue from green
    for (Texture* texture : {picture(side, brown), apart()})
    {
        Sprite* sprite = Sprite::createWithTexture(texture);
        sprite->setScale(side / texture->getContentSize().width, side / texture->getContentSize().height);
        ShaderUtils::applyShaderProgram(
            sprite, ShaderUtils::getColorMatrixShaderGLProgram(matrix, texture->getAlphaTexture()));
        drawFromCorner(sprite);
        expectNear(at(45, 30), {255, 200, 50, 255}, "matrix");
    }
}

TEST_F(ShaderSprites, ABlurredEdgeIsSoftAlsoWithANewSurface)
{
    // The process number keeps test runs that go on at the same time from sharing a file.
    const std::string file =
        std::filesystem::temp_directory_path() / ("edge" + std::to_string(getpid()) + ".png");
    std::vector<uint8_t> pixels;
    // Three equal bytes a pixel: column 29 is the last black one and column 30 the first white
    // one.
    for (int i = 0; i < side * side; ++i)
        pixels.insert(pixels.end(), 3, i % side < side / 2 ? 0 : 255);
    Image* edge = autoreleased(new Image);
    edge->initWithPixels(pixels.data(), side, side, false);
    ASSERT_TRUE(edge->saveToFile(file));
    SpriteBlur* blur = SpriteBlur::create(file);
    ASSERT_TRUE(blur);
    // The second round draws after the event that announces the return to the foreground, and the
    // blur must look the same then.
    for (int round = 0; round < 2; ++round)
    {
        drawFromCorner(blur);
        EXPECT_EQ(at(25, 30).r, 0);
        EXPECT_GT(at(29, 30).r, 40);
        EXPECT_LT(at(30, 30).r, 215);
        NotificationCentre::shared()->post("event_come_to_foreground");
    }
    blur->setBlurSize(4);
    drawFromCorner(blur);
    std::filesystem::remove(file); // a worker reads it once it is drawn
    // Column 24 lies six pixels from the white half. Column 25, which is nearer, stayed black
    // before the blur was widened.
    EXPECT_GT(at(24, 30).r, 5);
    EXPECT_FALSE(SpriteBlur::create("missing.png"));
}

TEST_F(ShaderSprites, AFlagWavesAtItsFreeEndOnly)
{
    // A flag of 60 x 40 with a white line, in a large sheet whose other pictures are green.
    Texture* sheet =
        picture(600,
                [](int x, int y) -> Color4B
                {
                    if (x >= 60 || y < 100 || y >= 140)
                        return {0, 255, 0, 255};
                    return y >= 118 && y < 122 ? Color4B{255, 255, 255, 255} : Color4B{255, 0, 0, 255};
                });
    CCFlagWaveSprite* flag = CCFlagWaveSprite::create(frame(sheet, {0, 100, 60, 40}));
    // The flag is 8 higher than its frame of 40.
    EXPECT_EQ(flag->getContentSize(), Size(60, 48));
    draw(flag);
    EXPECT_EQ(at(30, 30).a, 0) << "it hangs nowhere";

    flag->setAnchorPoint({0, 0});
    flag->setPosition(0, 30);
    const CCSafeObject<Node> mast = Node::create();
    mast->addChild(flag);
    // Returns the first row from the top in which the white line shows, or -1. Green above 128 is
    // enough to tell it from the red cloth; where red is low as well, the pixel comes from the
    // sheet's green surroundings.
    const auto lineAt = [&](int x)
    {
        for (int y = 0; y < side; ++y)
        {
            EXPECT_FALSE(at(x, y).g > 128 && at(x, y).r < 128) << "a neighbour in the sheet shows";
            if (at(x, y).g > 128)
                return y;
        }
        return -1;
    };
    // Each extreme starts at the opposite end, so the first reading replaces it. Twelve drawings
    // 50 ms apart then follow 0.6 s of the wave.
    int highest = side;
    int lowest = 0;
    int poleHighest = side;
    int poleLowest = 0;
    for (int i = 0; i < 12; ++i)
    {
        draw(mast);
        highest = std::min(highest, lineAt(26));
        lowest = std::max(lowest, lineAt(26));
        poleHighest = std::min(poleHighest, lineAt(1));
        poleLowest = std::max(poleLowest, lineAt(1));
        pass(50ms);
    }
    // A single drawing without the line at the pole would have given -1 here.
    EXPECT_GE(poleHighest, 0);
    EXPECT_LE(poleLowest - poleHighest, 1);
    EXPECT_GE(lowest - highest, 2);

    // Far off screen it isn't drawn at all, even where a large one would reach in.
    flag->setScale(8);
    flag->setPosition(-150, -100);
    draw(mast);
    EXPECT_EQ(at(5, 30).a, 255);
    // Eight times as large, the flag is 480 wide and would still reach to x = 230 from here. Its
    // absence shows that the limit doesn't follow the scaled width.
    flag->setPosition(-250, -100);
    draw(mast);
    EXPECT_EQ(at(5, 30).a, 0);
    EXPECT_FALSE(CCFlagWaveSprite::create(nullptr));
}

TEST_F(ShaderSprites, AGlintSweepsFromLeftToRight)
{
    // Two in one sheet: each has its own place.
    Texture* sheet = picture(side * 2, [](int, int) { return Color4B{255, 255, 255, 255}; });
    const CCSafeObject<SaoGuangEffectSprite> left = SaoGuangEffectSprite::create(frame(sheet));
    const CCSafeObject<SaoGuangEffectSprite> right =
        SaoGuangEffectSprite::create(frame(sheet, {side, 0, side, side}));
    // Finds the glint as the column with the highest alpha in the middle row. The first candidate
    // needs more than 100, later ones must beat it, and -1 means that none is visible. No more
    // than six columns may be lit, so the glint stays narrow.
    const auto glint = [&](Node* sprite)
    {
        drawFromCorner(sprite);
        int brightest = -1;
        int lit = 0;
        for (int x = 0; x < side; ++x)
        {
            lit += at(x, 30).a > 0;
            if (at(x, 30).a > (brightest < 0 ? 100 : at(brightest, 30).a))
                brightest = x;
        }
        EXPECT_LE(lit, 6);
        return brightest;
    };
    int waits = 0;
    // Waits until the glint is near the left edge; -1 counts as not there yet. Starting at 20 or
    // less leaves room for the 24 columns that it travels below. The counter ends the wait after
    // about 3 s.
    for (; glint(left) < 3 || glint(left) > 20; pass(50ms))
        ASSERT_LT(++waits, 60);
    const int first = glint(left);
    // Both frames have to show the glint in the same column at the same time, although the second
    // lies 60 further right in the sheet.
    EXPECT_NEAR(glint(right), first, 1);
    pass(500ms);
    // The sheet is 120 wide: 0.4 * 120 * 0.5 s = 24 columns.
    EXPECT_NEAR(glint(left), first + 24, 3); // 0.4 of the sheet's width a second
}
