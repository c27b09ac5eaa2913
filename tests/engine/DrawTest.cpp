/*
 * Draws small node trees through the shared renderer into an offscreen surface and compares the
 * pixels with letters, and in places also the number of draw calls or vertices. The fixture makes
 * the GL context and turns rows of letters into textures; its draw() renders one frame and copies
 * the pixels, from which at() and quarters() then read. The renderer, the clock and the waiting
 * for picture files are shared by all tests, so a test that changes the clock or the waiting sets
 * it back at its end. Files that tests need are written to the writable path first.
 */
#include "engine/base/Clock.h"
#include "engine/draw/AtlasNode.h"
#include "engine/draw/ClippingNode.h"
#include "engine/draw/DrawNode.h"
#include "engine/draw/GLProgram.h"
#include "engine/draw/Image.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/PictureFile.h"
#include "engine/draw/PictureLoad.h"
#include "engine/draw/ProgressTimer.h"
#include "engine/draw/RenderTexture.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/RibbonTrail.h"
#include "engine/draw/ShaderCache.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/SpriteBatch.h"
#include "engine/draw/SpriteFrame.h"
#include "engine/draw/Texture.h"
#include "engine/files/CCFileUtils.h"
#include "engine/node/Layer.h"
#include "engine/platform/desktop/DesktopSurface.h"

#include <GLES2/gl2.h>
#include <gmock/gmock.h>

#include <barrier>
#include <random>

namespace
{
constexpr int side = 64;

/** A surface of 64 x 64 and pictures whose pixels are written as letters. */
class DrawTest : public testing::Test
{
protected:
    // The work sits in a function of its own because ASSERT_TRUE returns from where it stands,
    // which a constructor does not allow.
    DrawTest() { newSurface(); }
    ~DrawTest() override
    {
        // The surface is a member and outlives this body, so its context is still there for
        // glGetError, which also reports errors of the frame ended here.
        Renderer::shared()->endFrame();
        EXPECT_EQ(glGetError(), GLenum(GL_NO_ERROR));
    }

    void newSurface()
    {
        // The old context goes before the new one is made. What the renderer remembers of GL state
        // belongs to the old one, hence invalidateState() before anything is drawn again.
        surface.reset();
        surface = DesktopSurface::createOffscreen(side, side);
        ASSERT_TRUE(surface && surface->makeCurrent());
        Renderer::shared()->invalidateState();
    }

    /** Draws one frame over black. */
    void draw(Node* node)
    {
        glViewport(0, 0, side, side);
        glClearColor(0, 0, 0, 1);
        glClear(GL_COLOR_BUFFER_BIT);
        Renderer::shared()->beginFrame({0, 0, side, side});
        node->visit();
        Renderer::shared()->endFrame();
        // The frame must be ended before this copy is taken. The helpers below read the copy, so
        // they show the last draw() even if nodes have changed since.
        pixels = surface->readPixels();
    }
    unsigned calls() const { return Renderer::shared()->getDrawCalls(); }

    Color3B at(int x, int y) const
    {
        // y counts from the bottom but the copy begins with the top row: at(0, 63) reads byte 0
        // and at(0, 0) byte 63 * 64 * 4 = 16128. Both x and y must lie in 0 to 63.
        const uint8_t* p = &pixels[static_cast<size_t>(((side - 1 - y) * side + x) * 4)];
        return {p[0], p[1], p[2]};
    }
    static char letter(const Color3B& color)
    {
        const auto high = [](uint8_t channel) { return channel > 127; };
        // Red counts 1, green 2 and blue 4, so red with blue gives index 5, "M". A channel of 127
        // still counts as dark, 128 as full.
        return ".RGYBMCW"[high(color.r) + 2 * high(color.g) + 4 * high(color.b)];
    }
    /** What stands at these places, as letters: black "." and the initials of the full colours. */
    std::string at(std::initializer_list<Point> places) const
    {
        std::string text;
        for (const Point& place : places)
            text += letter(at(static_cast<int>(place.x), static_cast<int>(place.y)));
        return text;
    }
    /** The middles of the quarters of a square: upper left, upper right, lower left, lower right. */
    std::string quarters(int x, int y, int size) const
    {
        // For a size of 16 these are 4 and 11, equally far from either edge, so a mirrored picture
        // is probed at mirrored places.
        const auto near = static_cast<float>(size / 4);
        const auto far = static_cast<float>(size - size / 4 - 1);
        const Point origin(static_cast<float>(x), static_cast<float>(y));
        return at({origin + Point(near, far), origin + Point(far, far), origin + Point(near, near),
                   origin + Point(far, near)});
    }

    /** One pixel a letter, rows from the top; a space is clear. */
    static Texture* picture(const std::vector<std::string>& rows)
    {
        auto* texture = new Texture();
        write(texture, rows);
        // Without smoothing an enlarged pixel keeps hard edges, and places close to a border still
        // read as one pure letter.
        texture->setSmooth(false);
        texture->autorelease();
        return texture;
    }
    static std::vector<uint8_t> bytesOf(const std::vector<std::string>& rows)
    {
        std::vector<uint8_t> bytes;
        for (const std::string& row : rows)
        {
            for (const char c : row)
            {
                // The index is the colour in bits, the reverse of letter(): "Y" is 3, so red and
                // green are set. "." is opaque black, while a space has an alpha of 0. A letter
                // outside the set would come out white, since npos has every bit set.
                const size_t bits = c == ' ' ? 0 : std::string(".RGYBMCW").find(c);
                for (size_t bit : {1, 2, 4})
                    bytes.push_back(bits & bit ? 255 : 0);
                bytes.push_back(c == ' ' ? 0 : 255);
            }
        }
        return bytes;
    }
    static void write(Texture* texture, const std::vector<std::string>& rows)
    {
        // The width is taken from the first row, so all rows must be equally long.
        const int wide = static_cast<int>(rows[0].size());
        const int high = static_cast<int>(rows.size());
        texture->initWithData(bytesOf(rows).data(), true, wide, high,
                              Size(static_cast<float>(wide), static_cast<float>(high)));
    }
    static Sprite* sprite(Texture* texture, float x, float y, float scale = 1)
    {
        Sprite* made = Sprite::createWithTexture(texture);
        // With the anchor in the lower left corner, a picture of one pixel at (16, 0) with scale 8
        // covers the pixels 16 to 23 across and 0 to 7 up.
        made->setAnchorPoint({0, 0});
        made->setPosition(x, y);
        made->setScale(scale);
        return made;
    }

    std::unique_ptr<DesktopSurface> surface;
    std::vector<uint8_t> pixels;
    // Destroyed before the surface, as members go in reverse order, so the textures it holds are
    // let go while their context exists. It stands before stage so that it is there when that node
    // is created.
    AutoreleasePool pool;
    Node* stage = Node::create();
};

void expectNear(const Color3B& is, const Color3B& wanted, int tolerance = 3)
{
    EXPECT_NEAR(is.r, wanted.r, tolerance);
    EXPECT_NEAR(is.g, wanted.g, tolerance);
    EXPECT_NEAR(is.b, wanted.b, tolerance);
}
} // namespace

TEST_F(DrawTest, PicturesStandUprightHoweverTheyLieInTheSheet)
{
    // R G over B W: as it is, and turned clockwise with one clear column trimmed off its left.
    Texture* sheet = picture({"RG....", "BW....", "..BR..", "..WG.."});
    SpriteFrame* upright = SpriteFrame::createWithTexture(sheet, {0, 0, 2, 2});
    SpriteFrame* turned = SpriteFrame::createWithTexture(sheet, {2, 2, 2, 2}, true, {0.5f, 0}, {3, 2});
    const struct
    {
        const char* name;
        SpriteFrame* frame;
        std::function<void(Sprite*)> set;
        const char* seen;
        // Pixels by which the trimmed picture lies beside the node's middle: its offset of 0.5
        // times the scale of 8 is 4. Flipping moves the clear column to the other side, hence -4.
        float shift;
    } cases[] = {
        {"plain", upright, [](Sprite*) {}, "RGBW", 0},
        {"flipped in x", upright, [](Sprite* s) { s->setFlipX(true); }, "GRWB", 0},
        {"flipped in y", upright, [](Sprite* s) { s->setFlipY(true); }, "BWRG", 0},
        {"negative scale", upright, [](Sprite* s) { s->setScaleX(-8); }, "GRWB", 0},
        {"upside down", upright, [](Sprite* s) { s->setRotation(180); }, "WBGR", 0},
        {"quarter turn clockwise", upright, [](Sprite* s) { s->setRotation(90); }, "BRWG", 0},
        {"turned in the sheet", turned, [](Sprite*) {}, "RGBW", 4},
        {"turned and flipped", turned, [](Sprite* s) { s->setFlipX(true); }, "GRWB", -4},
        {"another picture in place", upright, [=](Sprite* s) { s->initWithSpriteFrame(turned); }, "RGBW", 4},
    };
    for (const auto& one : cases)
    {
        SCOPED_TRACE(one.name);
        Sprite* shown = Sprite::createWithSpriteFrame(one.frame);
        shown->setPosition(32, 32);
        shown->setScale(8);
        // Runs after setScale() because the case of negative scale replaces the 8 in x and leaves
        // the one in y.
        one.set(shown);
        draw(shown);
        // Two pixels at scale 8 make a square of 16, which begins at 32 - 8 = 24.
        EXPECT_EQ(quarters(24 + static_cast<int>(one.shift), 24, 16), one.seen);
        // The picture reaches 8 to either side of its middle, so at 9 nothing may show, neither
        // the trimmed column nor neighbours from the sheet.
        EXPECT_EQ(at({{32 + one.shift - 9, 32}, {32 + one.shift + 9, 32}}), "..");
    }
    EXPECT_EQ(Sprite::createWithSpriteFrame(turned)->getContentSize(), Size(3, 2));
}

TEST_F(DrawTest, NeighboursOfOneMaterialAreOneDrawCallWhoeverTheirParentIs)
{
    Texture* red = picture({"R"});
    Texture* green = picture({"G"});
    SpriteBatch* batch = SpriteBatch::createWithTexture(red);
    Node* plain = Node::create();
    Sprite* bright = sprite(red, 0, 0, 8);
    bright->setHighlighted(true);
    Sprite* normalAgain = sprite(red, 8, 0, 8);
    // Sets a program by hand, which must not split the run: sprites, a batch and a mesh with the
    // same texture and blending still have to merge.
    normalAgain->setShaderProgram(ShaderCache::shared()->programForKey(ShaderCache::positionTexture));
    batch->addChild(sprite(red, 16, 0, 8));
    plain->addChild(sprite(red, 24, 0, 8));
    // The child inherits its parent's scale of 8, so its x of 1 becomes 24 + 8 = 32, and it is
    // what (34, 2) finds.
    plain->getChildren()[0]->addChild(sprite(red, 1, 0));
    const Vertex triangle[] = {{0, 20, 0, {}, 0, 0}, {8, 20, 0, {}, 0, 0}, {0, 28, 0, {}, 0, 0}};
    const uint16_t corners[] = {0, 1, 2};
    struct Mesh : Node
    {
        std::function<void()> onDraw;
        void draw() override { onDraw(); }
    };
    Mesh* mesh = new Mesh();
    // The lambda refers to locals of the test. They have to live as long as the stage is drawn,
    // and the second draw() below calls it again.
    mesh->onDraw = [&]
    { Renderer::shared()->addTriangles({red}, triangle, 3, corners, 3, Renderer::shared()->getTransform()); };
    for (Node* node : std::initializer_list<Node*>{bright, normalAgain, batch, mesh, plain})
        stage->addChild(node);
    // The stage holds the mesh from addChild() on, so the reference from new is given up here.
    mesh->release();
    draw(stage);
    EXPECT_EQ(calls(), 1u);
    EXPECT_EQ(at({{2, 2}, {10, 2}, {18, 2}, {26, 2}, {34, 2}, {2, 22}, {7, 27}}), "RRRRRR.");

    // Another sheet between them, and another way of blending, cost a call each; order is kept.
    stage->addChild(sprite(green, 0, 0, 4), 0);
    Sprite* added = sprite(red, 0, 0, 2);
    added->setBlendFunc({GL_ONE, GL_ONE});
    stage->addChild(added);
    draw(stage);
    EXPECT_EQ(calls(), 3u);
    // At (1, 1) red is added to the green below it and gives yellow, at (3, 3) green covers the
    // first red sprite, and (6, 6) lies outside the green one.
    EXPECT_EQ(at({{1, 1}, {3, 3}, {6, 6}}), "YGR");
}

TEST_F(DrawTest, WhatLiesOffScreenCostsNothingUntilItComesBack)
{
    Texture* red = picture({"R"});
    for (int i = 0; i < 20; ++i)
        stage->addChild(sprite(red, static_cast<float>(i * 16), 0, 8));
    // The second frame repeats the first unchanged and must count the same. Sprites begin at 0,
    // 16, 32, 48 and 64, which makes five of four vertices each.
    for (int frame = 0; frame < 2; ++frame)
    {
        draw(stage);
        // Edges count as seen, so the one that begins on the border is drawn.
        EXPECT_EQ(Renderer::shared()->getVertexCount(), 5u * 4);
    }
    // Moves everything 288 to the left: sprites 18 and 19 land at 0 and 16, while sprite 17 ends
    // at -8 and stays out.
    stage->setPosition(-18 * 16, 0);
    draw(stage);
    EXPECT_EQ(Renderer::shared()->getVertexCount(), 2u * 4);
    EXPECT_EQ(at({{2, 2}, {18, 2}, {34, 2}}), "RR.");
}

TEST_F(DrawTest, WhatIsKeptFromTheLastFrameLooksLikeWhatIsDrawnAnew)
{
    // The fixed seed gives the same numbers in each run, so a step named in a failure can be
    // reached again.
    std::mt19937 random(7);
    const auto below = [&random](int n) { return static_cast<int>(random() % static_cast<unsigned>(n)); };
    Texture* const textures[] = {picture({"RG", "BW"}), picture({"YM", "C "})};
    const auto make = [&]() -> Node*
    {
        switch (below(4))
        {
        case 0:
            return Node::create();
        case 1:
            return NineSprite::createWithSpriteFrame(
                SpriteFrame::createWithTexture(textures[below(2)], {0, 0, 2, 2}));
        default:
            return Sprite::createWithTexture(textures[below(2)]);
        }
    };
    for (int step = 0; step < 400; ++step)
    {
        // Lets go at the end of each step of what the step created and did not keep in the tree,
        // so nodes are destroyed while the stage lives on.
        AutoreleasePool steps;
        Node* node = stage;
        // Walks down from the stage: at a node with children it goes on to a random child in two
        // of three cases, and it ends at a leaf at the latest.
        while (node->getChildrenCount() && below(3))
            node = node->getChildren()[static_cast<size_t>(below(node->getChildrenCount()))];
        auto* shown = dynamic_cast<Sprite*>(node);
        // Adding has three chances in nine and removing one, so the tree tends to grow over the
        // steps.
        switch (below(9))
        {
        case 0:
        case 1:
        case 2:
            node->addChild(make(), below(3) - 1);
            break;
        case 3:
            // The stage is the root that is drawn and has to stay.
            if (node != stage)
                node->removeFromParent();
            break;
        case 4:
            // The stage stays visible, since otherwise both ways of drawing would give the same
            // black frame and prove nothing.
            node->setVisible(node == stage || below(2));
            break;
        case 5:
            node->setZOrder(below(3) - 1);
            break;
        case 6:
            // Positions from -10 to 79 and scales from 0 to 4 add up along the tree, so nodes also
            // leave the screen or shrink to nothing.
            node->setPosition(static_cast<float>(below(90) - 10), static_cast<float>(below(90) - 10));
            node->setScale(static_cast<float>(below(5)));
            break;
        case 7:
            if (ColorProtocol* colored = node->asColored())
                colored->setOpacity(static_cast<uint8_t>(below(256)));
            break;
        default:
            if (shown)
                shown->setTexture(textures[below(2)]);
        }
        draw(stage);
        const std::vector<uint8_t> kept = pixels;
        // A space of its own makes every node draw itself anew.
        Node* fresh = Node::create();
        struct Anew : Node
        {
            // Visited by hand instead of being added as a child, so the stage gets no new parent
            // between the two drawings.
            Node* what = nullptr;
            void draw() override
            {
                Renderer::shared()->pushTransform(Affine());
                what->visit();
                Renderer::shared()->popTransform();
            }
        } anew;
        anew.what = stage;
        fresh->addChild(&anew);
        // Where this is skipped, pixels still equals kept and the check below holds by itself; the
        // next step then follows directly on a kept frame, with no full drawing in between.
        if (below(2))
            draw(fresh);
        // The node lives on the stack and must leave its parent before it is destroyed. The parent
        // goes later, with the pool of this step, and would otherwise release a dead child.
        anew.removeFromParent();
        ASSERT_EQ(kept, pixels) << "step " << step;
    }
}

TEST_F(DrawTest, MoreThanIndicesReachIsDrawnInSeveralCalls)
{
    AtlasNode* atlas = AtlasNode::createWithTexture(picture({"R"}), 1, 1, 1);
    for (int i = 0; i < 20000; ++i)
    {
        const auto x = static_cast<float>(i % 64);
        const auto y = static_cast<float>(i / 64 % 64);
        // Indices of 16 bits reach 65536 vertices, which is 16384 quads. Those are black, and the
        // remaining 3616 show the picture's red, so red is proof of the second call.
        const Color4B color = i < 16384 ? Color4B{0, 0, 0, 255} : Color4B{};
        atlas->updateQuad({{x, y + 1, 0, color, 0, 0},
                           {x, y, 0, color, 0, 0},
                           {x + 1, y + 1, 0, color, 0, 0},
                           {x + 1, y, 0, color, 0, 0}},
                          i);
    }
    draw(atlas);
    EXPECT_EQ(calls(), 2u);
    // The second call begins again at row 0, as 16384 is four times 64 * 64. Its 3616 quads fill
    // 56 rows and 32 places of the next, so the last red one is at (31, 56).
    EXPECT_EQ(at({{0, 0}, {31, 56}, {32, 56}}), "RR.");
}

TEST_F(DrawTest, ColoursOpacityAndHighlightReachThePicture)
{
    Sprite* white = sprite(picture({"W"}), 0, 0, 32);
    white->setColor({120, 100, 0});
    white->setOpacity(128);
    draw(white);
    // An opacity of 128 over black leaves about half of 120 and 100.
    expectNear(at(5, 5), {60, 50, 0});
    white->setHighlighted(true);
    draw(white);
    // The highlight makes each channel 1.6 times as bright: 60 becomes 96 and 50 becomes 80.
    expectNear(at(5, 5), {96, 80, 0});

    LayerGradient* gradient = LayerGradient::create({255, 0, 0, 255}, {0, 0, 255, 255});
    gradient->setContentSize({64, 64});
    draw(gradient);
    // Colours are taken at pixel centres: the top row lies at 63.5 / 64 of the height, which gives
    // 253 of red and leaves 2 of blue.
    expectNear(at(5, 63), {253, 0, 2}, 4);
    expectNear(at(5, 32), {127, 0, 127}, 4);
}

TEST_F(DrawTest, ProgramsComeFromTheNodeElseFromTheBatchAndKnowSeparateAlpha)
{
    ShaderCache* shaders = ShaderCache::shared();
    GLProgram* gray = shaders->programForKey(ShaderCache::positionTextureGray);
    SpriteBatch* batch = SpriteBatch::createWithTexture(picture({"G"}));
    Sprite* own = sprite(batch->getTexture(), 8, 0, 8);
    own->setShaderProgram(shaders->programForKey(ShaderCache::positionTextureColor));
    Sprite* empty = Sprite::create(); // takes its picture from the batch
    empty->setTextureRect({0, 0, 8, 8});
    empty->setPosition(20, 4);
    batch->addChild(sprite(batch->getTexture(), 0, 0, 8));
    batch->addChild(own);
    batch->addChild(empty);
    draw(batch);
    expectNear(at(2, 2), {0, 255, 0});
    // Set after the children were added and drawn once, so the batch's program has to be looked up
    // again. The first and third sprite turn gray; the second has a program of its own and stays
    // green.
    batch->setShaderProgram(gray);
    draw(batch);
    expectNear(at(2, 2), {150, 150, 150});
    expectNear(at(10, 2), {0, 255, 0});
    expectNear(at(20, 4), {150, 150, 150});

    PictureFile file;
    file.colors = {2, 1, PictureFile::Format::rgb, {0, 255, 0, 0, 255, 0}};
    // The alpha stands in the red channel here: 255 for the left pixel and 0 for the right, so the
    // right half must vanish although its colour is green.
    file.alpha = {2, 1, PictureFile::Format::rgb, {255, 0, 0, 0, 0, 0}};
    auto* etc = new Texture();
    ASSERT_TRUE(etc->initWithPicture(std::move(file), ""));
    etc->setSmooth(false);
    // The alpha is a texture of its own with its own smoothing, which would otherwise blur the
    // border between the halves.
    etc->getAlphaTexture()->setSmooth(false);
    Sprite* half = sprite(etc, 0, 0, 8);
    etc->release();
    draw(half);
    EXPECT_EQ(at({{2, 2}, {10, 2}}), "G.");
    // The second is left from an earlier picture, whose alpha was its own.
    for (const char* key : {ShaderCache::positionETC1Gray, ShaderCache::positionTextureGray})
    {
        half->setShaderProgram(shaders->programForKey(key));
        draw(half);
        expectNear(at(2, 2), {150, 150, 150});
        expectNear(at(10, 2), {0, 0, 0});
    }
}

TEST_F(DrawTest, AFileIsLeftOutUntilAWorkerHasReadIt)
{
    const std::string whole = CCFileUtils::shared()->getWritablePath() + "whole.png";
    const std::string damaged = CCFileUtils::shared()->getWritablePath() + "damaged.png";
    Image image;
    image.initWithPixels(std::vector<uint8_t>(size_t(side) * side * 4, 255).data(), side, side, true);
    ASSERT_TRUE(image.saveToFile(whole));
    // In a PNG the signature and the header chunk take 8 + 25 = 33 bytes. The first 60 thus still
    // tell the size, so initWithFile() succeeds, but the pixels are cut off.
    CCFileUtils::writeFile(damaged, CCFileUtils::shared()->readFile(whole).substr(0, 60));
    const auto onRed = [&](const std::string& file)
    {
        auto* texture = new Texture();
        texture->autorelease();
        EXPECT_TRUE(texture->initWithFile(file));
        EXPECT_EQ(texture->getContentSize(), Size(side, side)) << "the size is known at once";
        Node* both = Node::create();
        both->addChild(sprite(picture({"R"}), 0, 0, side));
        both->addChild(sprite(texture, 0, 0));
        return both;
    };
    draw(onRed(whole));
    EXPECT_EQ(at({{32, 32}}), "W") << "pictures that are looked at are complete";

    // From here on a frame is drawn without waiting for files, so the red sprite behind shows
    // until the white one is ready.
    Texture::setAlwaysAwaited(false);
    Node* late = onRed(whole);
    Node* never = onRed(damaged);
    std::string seen = "R";
    // Nobody knows in which frame the worker is done, so frames are drawn until the colour
    // changes; the limit makes a picture that does not arrive fail the test and not hang it.
    for (int frames = 0; seen == "R" && frames < 10000; ++frames)
    {
        draw(never);
        EXPECT_EQ(at({{32, 32}}), "R");
        draw(late);
        seen = at({{32, 32}});
    }
    EXPECT_EQ(seen, "W");
    Texture::setAlwaysAwaited(true);
    // Even with waiting switched on again, a file that can't be decoded must let the frame finish
    // and leave the picture out.
    draw(never);
    EXPECT_EQ(at({{32, 32}}), "R");
}

TEST_F(DrawTest, APictureThatNobodySeesIsLetGoAndReadAgain)
{
    const std::string file = CCFileUtils::shared()->getWritablePath() + "unseen.png";
    // Rewriting the file shows where pixels come from: blue is what was read first, magenta means
    // the file was read again after save(255).
    const auto save = [&](uint8_t red)
    {
        Image image;
        image.initWithPixels(std::vector<uint8_t>{red, 0, 255}.data(), 1, 1, false);
        ASSERT_TRUE(image.saveToFile(file));
    };
    const struct
    {
        const char* name;
        int seconds;       // in which others are drawn
        int secondsBefore; // without a frame, as between two scenes
        const char* seen;
    } cases[] = {{"shown soon", 2, 0, "B"},
                 {"shown after a long change of scenes", 2, 60, "B"},
                 {"shown late", 8, 0, "M"}};
    Clock::stopAt(1e9);
    for (const auto& one : cases)
    {
        SCOPED_TRACE(one.name);
        save(0);
        auto* texture = new Texture();
        ASSERT_TRUE(texture->initWithFile(file));
        Sprite* unseen = sprite(texture, 0, 0, side);
        texture->release();
        // The first reading must be over before the file changes, or the sprite could show magenta
        // without ever having been let go.
        texture->await();
        save(255);
        // Time that passes without a frame must not count as time unseen, so 60 seconds here still
        // leave the picture in place.
        Clock::pass(one.secondsBefore);
        // Two frames for each second, half a second apart. The cases put the limit somewhere
        // between 2 and 8 seconds of drawing.
        for (int i = 0; i < one.seconds * 2; ++i)
        {
            Clock::pass(0.5);
            draw(sprite(picture({"R"}), 0, 0, side));
        }
        draw(unseen);
        EXPECT_EQ(at({{32, 32}}), one.seen);
    }
    Clock::start();
}

TEST_F(DrawTest, APictureThatIsReadSlowlyIsShownAsSoonAsItIsRead)
{
    const std::string file = CCFileUtils::shared()->getWritablePath() + "slow.png";
    Image image;
    image.initWithPixels(std::vector<uint8_t>{0, 0, 255}.data(), 1, 1, false);
    ASSERT_TRUE(image.saveToFile(file));
    // Both workers wait here for each other and for the test.
    std::barrier<> meeting(3);
    const auto engageWorkers = [&]
    {
        // One task for each worker, so both are held at the barrier and the texture's file, asked
        // for afterwards, has to queue.
        for (int i = 0; i < 2; ++i)
            PictureLoad::begin(file, [&](const auto&) { meeting.arrive_and_wait(); });
    };
    Clock::stopAt(1e9);
    Texture::setAlwaysAwaited(false);
    engageWorkers();
    auto* texture = new Texture();
    ASSERT_TRUE(texture->initWithFile(file));
    Node* both = Node::create();
    both->addChild(sprite(picture({"R"}), 0, 0, side));
    both->addChild(sprite(texture, 0, 0, side));
    texture->release();
    // These are 8 seconds, after which the test above finds an unseen picture let go. This one is
    // asked for in each frame, so its request must survive them.
    for (int i = 0; i < 16; ++i)
    {
        Clock::pass(0.5);
        draw(both);
        EXPECT_EQ(at({{32, 32}}), "R");
    }
    // Queued behind the texture's file. The first meeting frees the workers from the first two
    // tasks; the second comes about when both hold the new ones, and by then neither can still be
    // busy with the file.
    engageWorkers();
    meeting.arrive_and_wait();
    meeting.arrive_and_wait(); // what was asked for before has been read
    draw(both);
    EXPECT_EQ(at({{32, 32}}), "B");
    Texture::setAlwaysAwaited(true);
    Clock::start();
}

TEST_F(DrawTest, InANewContextLargePicturesComeOneAFrame)
{
    const std::string names = "RGB";
    Node* all = Node::create();
    for (size_t i = 0; i < names.size(); ++i)
    {
        const std::string file = CCFileUtils::shared()->getWritablePath() + names[i] + ".png";
        std::vector<uint8_t> bytes(1024 * 1024 * 4, 0);
        // Channel i is filled together with alpha, so the three pictures are pure red, green and
        // blue.
        for (size_t at = 0; at < bytes.size(); at += 4)
            bytes[at + i] = bytes[at + 3] = 255;
        Image image;
        image.initWithPixels(bytes.data(), 1024, 1024, true);
        ASSERT_TRUE(image.saveToFile(file));
        auto* texture = new Texture();
        ASSERT_TRUE(texture->initWithFile(file));
        // A scale of 1 / 64 turns 1024 pixels into 16, so the pictures stand side by side with
        // their middles at 8, 24 and 40.
        all->addChild(sprite(texture, static_cast<float>(i) * 16, 0, 1 / 64.f));
        texture->release();
    }
    draw(all);
    const auto seen = [&] { return at({{8, 8}, {24, 8}, {40, 8}}); };
    EXPECT_EQ(seen(), "RGB");
    Texture::setAlwaysAwaited(false);
    for (const char* inFrame : {"R..", "RG.", "RGB"})
    {
        for (Node* child : all->getChildren())
        {
            Texture* texture = static_cast<Sprite*>(child)->getTexture();
            // The names are forgotten in the first round alone, as if the context were new; the
            // later rounds show how the pictures come back one by one.
            if (inFrame == std::string("R.."))
                texture->forgetName();
            // With the reading finished, a slow worker can't be the reason that green and blue are
            // still missing.
            texture->await();
        }
        draw(all);
        EXPECT_EQ(seen(), inFrame);
    }
    Texture::setAlwaysAwaited(true);
}

TEST_F(DrawTest, APictureIsWrittenAnew)
{
    Texture* page = picture({"RR", "GG", "BB", "WW"});
    Node* shown = sprite(page, 0, 0, 16);
    draw(shown);
    const auto seen = [&] { return at({{8, 56}, {24, 56}, {8, 40}, {8, 24}, {8, 8}, {24, 8}}); };
    EXPECT_EQ(seen(), "RRGBWW");
    // Takes from a whole picture the rows from 1 up to, but not including, 2. Magenta in row 0 or
    // green in row 3 would show that more was taken. Both changes come before one draw() and both
    // must last.
    page->changeRows(bytesOf({"MM", "YG", "BB", "GG"}).data(), 1, 2); // the others stay
    page->changeRows(bytesOf({"RR", "YG", "CB", "WW"}).data(), 2, 3);
    draw(shown);
    EXPECT_EQ(seen(), "RRYCWW");
    page->changeRows(bytesOf({"MR", "YG", "CB", "WG"}).data(), 0, 4);
    // The picture then has to be built again from memory, including the rows that were changed.
    page->forgetName(); // in a new context nothing is left
    draw(shown);
    EXPECT_EQ(seen(), "MRYCWG");
    write(page, {"GB", "RR"});
    EXPECT_EQ(page->getPixelsHigh(), 2);
    // A new sprite is needed for the new size: 2 pixels at scale 32 fill the whole side.
    draw(sprite(page, 0, 0, 32));
    EXPECT_EQ(quarters(0, 0, side), "GBRR");
}

TEST_F(DrawTest, CornersOfANinePartPictureKeepTheirSize)
{
    Texture* frame = picture({"RGB", "YWC", "MG."});
    NineSprite* nine =
        NineSprite::createWithSpriteFrame(SpriteFrame::createWithTexture(frame, {0, 0, 3, 3}), {1, 1, 1, 1});
    nine->setAnchorPoint({0, 0});
    nine->setPreferredSize({30, 40});
    EXPECT_EQ(nine->getContentSize(), Size(30, 40));
    draw(nine);
    EXPECT_EQ(at({{0, 39}, {15, 39}, {29, 39}, {0, 20}, {15, 20}, {29, 20}, {0, 0}, {15, 0}, {29, 0}}),
              "RGBYWCMG.");
    // The corners stay one pixel wide, so one step inwards the white middle begins, and at x = 30
    // or y = 40 the picture has ended.
    EXPECT_EQ(at({{1, 38}, {28, 1}, {30, 20}, {15, 40}}), "WW..");
    nine->setInsetLeft(0);
    draw(nine);
    // Without a left inset, yellow and white share the 30 - 1 = 29 pixels beside the right column,
    // 14.5 each, so the colour changes between 13 and 16.
    EXPECT_EQ(at({{0, 20}, {13, 20}, {16, 20}}), "YYW");
    nine->setSpriteFrame(SpriteFrame::createWithTexture(frame, {0, 0, 2, 2}));
    // A new frame replaces the preferred size set before with its own.
    EXPECT_EQ(nine->getPreferredSize(), Size(2, 2));
}

TEST_F(DrawTest, ClippingFollowsTheStencilAlsoInvertedAndInsideOthers)
{
    const auto square = [](float x, float y, float size)
    {
        DrawNode* node = DrawNode::create();
        const Point corners[] = {{x, y}, {x + size, y}, {x + size, y + size}, {x, y + size}};
        node->drawPolygon(corners, 4, {1, 1, 1, 1});
        return node;
    };
    ClippingNode* outer = ClippingNode::create(square(0, 0, 32));
    ClippingNode* inner = ClippingNode::create(square(0, 0, 16));
    outer->setPosition(8, 8);
    inner->setInverted(true);
    inner->addChild(sprite(picture({"R"}), -8, -8, 64));
    outer->addChild(inner);
    stage->addChild(outer);
    stage->addChild(sprite(picture({"G"}), 60, 60, 4));
    draw(stage);
    // The outer square covers 8 to 39 on screen and the inner one, cut out by the inversion, 8 to
    // 23, so red remains between them. The green sprite comes after both and must not be clipped.
    EXPECT_EQ(at({{4, 4}, {12, 12}, {30, 12}, {30, 30}, {44, 30}, {62, 62}}), "..RR.G");

    // A picture clips by its shape, and by its alpha below a threshold of 1.
    ClippingNode* byAlpha = ClippingNode::create(sprite(picture({"W "}), 0, 0, 16));
    byAlpha->addChild(sprite(picture({"R"}), 0, 0, 64));
    draw(byAlpha);
    EXPECT_EQ(at({{8, 8}, {24, 8}, {40, 8}}), "RR.");
    byAlpha->setAlphaThreshold(0.5f);
    draw(byAlpha);
    EXPECT_EQ(at({{8, 8}, {24, 8}, {40, 8}}), "R..");
}

TEST_F(DrawTest, AScissorCutsAbsolutelyAndOnlyWhatIsDrawnMeanwhile)
{
    struct Window : Node
    {
        void visit() override
        {
            // Covers the pixels 8 to 23 across and 8 to 15 up. The sprite drawn after
            // clearScissor() has the same texture but must not be cut along with these.
            Renderer::shared()->setScissor({8, 8, 16, 8});
            Node::visit();
            Renderer::shared()->clearScissor();
        }
    };
    auto* window = new Window();
    Texture* red = picture({"R"});
    window->addChild(sprite(red, 0, 0, 32));
    window->addChild(sprite(red, 40, 40, 8));
    stage->addChild(window);
    window->release();
    stage->addChild(sprite(red, 0, 60, 4));
    draw(stage);
    EXPECT_EQ(at({{7, 10}, {8, 8}, {23, 15}, {24, 10}, {10, 16}, {44, 44}, {2, 62}}), ".RR...R");
    // The sprite at (40, 40) lies outside the scissor and adds no vertices, which leaves two of
    // the three.
    EXPECT_EQ(Renderer::shared()->getVertexCount(), 2u * 4);
}

TEST_F(DrawTest, ARenderTextureIsUprightOnScreenAndReadBack)
{
    Sprite* drawn = sprite(picture({"RG", "B "}), 0, 0, 8);
    Node* elsewhere = Node::create();
    // drawNode() must leave the parent's position out: with these 500 the sprite would miss the
    // target of 16 x 16.
    elsewhere->setPosition(500, 500);
    elsewhere->addChild(drawn);
    RenderTexture* target = RenderTexture::create(16, 16);
    target->drawNode(drawn);
    Image* image = target->newImage();
    ASSERT_TRUE(image);
    // Rows of the image begin at the top, with four bytes a pixel, so y = 4 is in the upper half.
    const auto pixel = [image](int x, int y) { return image->getData() + (y * 16 + x) * 4; };
    EXPECT_THAT(std::vector<int>(pixel(4, 4), pixel(4, 4) + 4), testing::ElementsAre(255, 0, 0, 255));
    EXPECT_THAT(std::vector<int>(pixel(4, 12), pixel(4, 12) + 4), testing::ElementsAre(0, 0, 255, 255));
    EXPECT_EQ(pixel(12, 12)[3], 0);

    target->setPosition(32, 32);
    target->removeAllChildren();
    draw(target);
    EXPECT_EQ(quarters(24, 24, 16), "RGB.");

    // A cover with a hole in it, as a tutorial lays over the screen.
    LayerColor* hole = LayerColor::create({255, 255, 255, 255}, 8, 8);
    // The destination is multiplied by 1 - 1 = 0, alpha included, so the layer erases its 8 x 8
    // pixels in the lower left corner.
    hole->setBlendFunc({GL_ZERO, GL_ONE_MINUS_SRC_ALPHA});
    target->beginWithClear(0, 0, 0, 0.5f);
    hole->visit();
    target->end();
    stage->addChild(sprite(picture({"W"}), 0, 0, 64));
    stage->addChild(target);
    draw(stage);
    expectNear(at(26, 26), {255, 255, 255});
    // The target begins at 32 - 8 = 24, so (26, 38) is above the hole. Black with alpha 0.5 halves
    // the white there; half the opacity below leaves a quarter, 255 * 0.75 = 191.
    expectNear(at(26, 38), {127, 127, 127});
    target->getSprite()->setOpacity(128);
    draw(stage);
    expectNear(at(26, 38), {191, 191, 191});
}

TEST_F(DrawTest, ASubclassThatCallsTheGLItselfKeepsOrderAndPlace)
{
    /** Draws its quad as a strip from memory. */
    struct ByHand : Sprite
    {
        // What the renderer has gathered before must reach GL ahead of these calls, and the
        // builtin uniforms must hold this node's transform, or order and place would be lost.
        void draw() override
        {
            GLProgram* program = getShaderProgram();
            program->use();
            program->setUniformsForBuiltins();
            glEnableVertexAttribArray(GLProgram::positionAttribute);
            glEnableVertexAttribArray(GLProgram::colorAttribute);
            glEnableVertexAttribArray(GLProgram::texCoordAttribute);
            glBlendFunc(GL_ONE, GL_ZERO);
            glActiveTexture(GL_TEXTURE0);
            glBindTexture(GL_TEXTURE_2D, getTexture()->getName());
            // The corners lie in memory as top left, bottom left, top right, bottom right, which
            // is the order a strip needs. GL takes the pointers below as addresses just as long as
            // no array buffer is bound.
            const Vertex* quad = &getQuad().topLeft;
            glVertexAttribPointer(GLProgram::positionAttribute, 3, GL_FLOAT, GL_FALSE, sizeof(Vertex),
                                  &quad->x);
            glVertexAttribPointer(GLProgram::colorAttribute, 4, GL_UNSIGNED_BYTE, GL_TRUE, sizeof(Vertex),
                                  &quad->color);
            glVertexAttribPointer(GLProgram::texCoordAttribute, 2, GL_FLOAT, GL_FALSE, sizeof(Vertex),
                                  &quad->u);
            glDrawArrays(GL_TRIANGLE_STRIP, 0, 4);
            Renderer::shared()->countDrawCall();
        }
    };
    auto* program = new GLProgram();
    EXPECT_TRUE(
        program->initWithSources(ShaderCache::standardVertexSource(),
                                 "varying vec2 v_texCoord; uniform vec4 tint;"
                                 "void main() { gl_FragColor = texture2D(u_texture0, v_texCoord) * tint; }"));
    // GL heeds the places of attributes when it links and knows those of uniforms afterwards,
    // hence the order: attributes, link(), updateUniforms(), setUniform().
    program->addAttribute("a_position", GLProgram::positionAttribute);
    program->addAttribute("a_color", GLProgram::colorAttribute);
    program->addAttribute("a_texCoord", GLProgram::texCoordAttribute);
    EXPECT_TRUE(program->link());
    program->updateUniforms();
    // The tint removes blue: the blue quarter turns black and the white one yellow, which is the
    // "RG.Y" expected below.
    program->setUniform("tint", 1, 1, 0, 1);
    auto* byHand = new ByHand();
    byHand->initWithTexture(picture({"RG", "BW"}));
    byHand->setShaderProgram(program);
    program->release();
    byHand->setPosition(16, 16);
    byHand->setScale(8);

    Node* moved = Node::create();
    moved->setPosition(16, 16);
    moved->addChild(sprite(picture({"M"}), 0, 0, 32));
    moved->addChild(byHand);
    moved->addChild(sprite(picture({"C"}), 14, 14, 4));
    byHand->release();
    stage->addChild(moved);
    draw(stage);
    // One call for the magenta sprite, one by hand and one for the cyan one, which may not join
    // the first since it lies on top.
    EXPECT_EQ(calls(), 3u);
    EXPECT_EQ(quarters(24, 24, 16), "RG.Y");
    EXPECT_EQ(at({{17, 17}, {32, 32}}), "MC");

    RenderTexture* target = RenderTexture::create(64, 64);
    target->drawNode(stage);
    target->setPosition(32, 32);
    draw(target);
    EXPECT_EQ(quarters(24, 24, 16), "RG.Y");
    EXPECT_EQ(at({{17, 17}, {32, 32}}), "MC");

    // Programs, their uniforms, textures and targets come back with a new context.
    newSurface();
    draw(stage);
    EXPECT_EQ(quarters(24, 24, 16), "RG.Y");
    target->drawNode(stage);
    draw(target);
    EXPECT_EQ(quarters(24, 24, 16), "RG.Y");
}

TEST_F(DrawTest, ProgressShowsItsShareOfThePicture)
{
    ProgressTimer* timer = ProgressTimer::create(sprite(picture({"RG", "BW"}), 0, 0));
    timer->setPosition(32, 32);
    timer->setScale(16);
    const struct
    {
        float percentage;
        bool reverse;
        const char* seen;
    } sectors[] = {{0, false, "...."},   {25, false, ".G.."}, {50, false, ".G.W"}, {75, false, ".GBW"},
                   {100, false, "RGBW"}, {25, true, "R..."},  {50, true, "R.B."},  {120, true, "RGBW"}};
    for (const auto& one : sectors)
    {
        SCOPED_TRACE(one.percentage);
        timer->setPercentage(one.percentage);
        timer->setReverseDirection(one.reverse);
        draw(timer);
        EXPECT_EQ(quarters(16, 16, 32), one.seen);
    }
    timer->setPercentage(12);
    timer->setReverseDirection(false);
    draw(timer);
    // 12 percent are about 43 degrees from the top. (36, 46) lies at about 17 degrees and (44, 34)
    // at about 79.
    EXPECT_EQ(at({{36, 46}, {44, 34}}), "G.");

    timer->setType(ProgressTimer::Type::bar);
    timer->setMidpoint({0, 0});
    timer->setBarChangeRate({1, 0});
    timer->setPercentage(75);
    timer->setSprite(sprite(picture({"YC"}), 0, 0));
    // The bar grows from the left edge at 16, and 75 percent of its 32 pixels end at 40, between
    // the last two places.
    draw(timer);
    EXPECT_EQ(at({{17, 32}, {38, 32}, {41, 32}}), "YC.");
}

TEST_F(DrawTest, ATrailFollowsItsHeadAndFadesWhereItLies)
{
    RibbonTrail* trail = RibbonTrail::create(1, 4, 8, {255, 255, 255}, picture({"W"}));
    for (int x = 0; x <= 40; x += 8)
    {
        trail->setPosition(static_cast<float>(x), 32);
        trail->update(0.05f);
    }
    draw(trail);
    // A width of 8 reaches 4 to either side of the line at 32, so 38 is outside, and 44 lies ahead
    // of the head at 40.
    EXPECT_EQ(at({{20, 32}, {20, 38}, {39, 34}, {44, 32}}), "W.W.");
    EXPECT_LT(at(4, 32).r, at(36, 32).r);
    // The start was laid 5 * 0.05 = 0.25 seconds before the head and so goes dark before it; after
    // the two further updates nothing is left to draw.
    trail->update(0.8f);
    draw(trail);
    EXPECT_EQ(at({{4, 32}}), ".");
    trail->update(0.8f);
    trail->update(0.8f);
    draw(trail);
    EXPECT_EQ(calls(), 0u);
}

TEST_F(DrawTest, ShapesFillTheirOutlineHollowsToo)
{
    DrawNode* shapes = DrawNode::create();
    const Point hollow[] = {{4, 4}, {4, 28}, {16, 10}, {28, 28}, {28, 4}}; // clockwise
    shapes->drawPolygon(hollow, 5, {1, 0, 0, 1});
    shapes->drawDot({48, 16}, 8, {0, 1, 0, 1});
    shapes->drawSegment({8, 48}, {40, 48}, 4, {0, 0, 1, 1});
    const Point bordered[] = {{48, 40}, {60, 40}, {60, 60}, {48, 60}};
    shapes->drawPolygon(bordered, 4, {1, 1, 1, 1}, 2, {1, 0, 0, 1});
    draw(shapes);
    // The notch reaches down to (16, 10): (16, 20) lies in it and stays black, (16, 7) below its
    // tip is filled.
    EXPECT_EQ(at({{6, 20}, {16, 20}, {16, 7}, {26, 20}, {2, 16}}), "R.RR.");
    // (54, 22) is about 9 from the centre and so outside the radius of 8, though a square would
    // contain it.
    EXPECT_EQ(at({{48, 16}, {54, 16}, {54, 22}}), "GG.");
    // The ends are round and reach beyond the end points: (5, 48) is covered, the corner at (4,
    // 44) is not.
    EXPECT_EQ(at({{20, 46}, {5, 48}, {42, 48}, {4, 44}}), "BBB.");
    // The border also reaches outside the outline: (47, 39) is red, while (45, 50) is 2.5 away
    // from the edge, more than its width of 2.
    EXPECT_EQ(at({{54, 50}, {47, 39}, {60, 50}, {45, 50}}), "WRR.");
}
