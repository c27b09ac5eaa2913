/*
 * Checks the text widgets by what they measure, hold and draw: labels in a bitmap font, a system
 * font or rich text, button titles, pages with links, floating texts, batches, and the pictures of
 * players. The language chooses the kind of label through static switches, so tests that change it
 * do so through a Language object, which resets them when it goes out of scope. Sizes are mostly
 * compared with a fresh measurement instead of fixed numbers, as they depend on the font. Some
 * tests go further and draw a frame, then read the pixels or count the draw calls. Layouts come
 * from the game's files or from one written on the spot.
 */
#include "Ext/Bindings.h"
#include "Ext/CCAniNode.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCFloatingText.h"
#include "Ext/GUI/CCLabelBatch.h"
#include "Ext/GUI/CCLabelLocal.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/HtmlLabelTFNode.h"
#include "Ext/GUI/ZVHeadImgNode.h"
#include "Ext/ZVUrlImageCache.h"
#include "controller/LocalController.h"
#include "controller/UploadImageController.h"
#include "engine/base/Clock.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "engine/draw/Image.h"
#include "engine/layout/LayoutReader.h"
#include "engine/node/Scene.h"
#include "engine/platform/JavaBridge.h"
#include "engine/text/BitmapLabel.h"
#include "engine/text/SystemLabel.h"
#include "kit/JavaMachine.h"
#include "kit/Screen.h"

#include <GLES2/gl2.h>
#include <filesystem>
#include <fstream>
#include <gmock/gmock.h>
#include <utime.h>

using testing::ElementsAre;

namespace
{
/** Chooses the kind of label for a language, and goes back to the first one at the end. */
class Language
{
public:
    // The language has to be set first, because initFont takes the kind of label from it. Labels
    // made before this keep their kind.
    explicit Language(const std::string& code)
    {
        LocalController::shared()->setLang(code);
        CCLabelQJ::initFont();
    }
    // The switches are static and would otherwise change the labels of later tests. They are set
    // directly, without asking initFont again.
    ~Language()
    {
        LocalController::shared()->setLang("");
        CCLabelQJ::enableBmFont(true);
        CCLabelQJ::enableRichFont(false);
    }
};

// Compares with a tolerance of a few rounding steps, since the sizes pass through factors such as
// 0.8 that a float cannot hold exactly.
void expectSize(const Size& size, float width, float height)
{
    EXPECT_FLOAT_EQ(size.width, width);
    EXPECT_FLOAT_EQ(size.height, height);
}
} // namespace

class Labels : public Screen
{
};

/** Has its layout and the layout's timelines. */
struct AnimatedView : CCAniNode, LayoutOwner
{
    // The loader offers each named node here, and bindMembers puts it into the member of that
    // name. The members must therefore be called what the layout calls its nodes.
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override
    {
        return bindMembers(this, target, name, node).MEMBERS(m_titleLabel, m_upBtn);
    }
    CCSafeObject<CCLabelQJ> m_titleLabel;
    CCSafeObject<Button> m_upBtn;
};

TEST_F(Labels, StandInLayoutsWithoutTheirSampleTexts)
{
    auto* view = new AnimatedView;
    view->autorelease();
    Node* root = CCBLoadFile("Example", view, view);
    ASSERT_TRUE(root);
    EXPECT_EQ(root->getParent(), view);
    ASSERT_TRUE(view->m_titleLabel);
    // The layout's sample text is dropped, but its font size is kept.
    EXPECT_STREQ(view->m_titleLabel->getString(), "");
    EXPECT_FLOAT_EQ(view->m_titleLabel->getFontSize(), 30);
    ASSERT_TRUE(view->getAnimationManager());
    EXPECT_TRUE(view->getAnimationManager()->hasSequence("FadeIn"));

    // The message has to be announced before the call that logs it. A layout that cannot be found
    // gives null and adds no child, so the view still has just the one from before.
    expectLog("Error in Load layout data :NoSuchView");
    EXPECT_FALSE(CCBLoadFile("NoSuchView", view, nullptr));
    EXPECT_EQ(view->getChildrenCount(), 1);
}

TEST_F(Labels, AreTheTitlesOfButtonsAndFitThem)
{
    auto* view = new AnimatedView;
    view->autorelease();
    CCBLoadFile("Example", view, view);
    Button* button = view->m_upBtn;
    // Asks the button each time instead of keeping the pointer, so the checks hold even if a call
    // puts another label in place.
    const auto title = [&]
    { return dynamic_cast<CCLabelQJ*>(button->getTitleLabelForState(ControlState::normal)); };
    ASSERT_TRUE(title());

    // The first factor applies to the size that the title has: 30 * 0.8 = 24. A title of 40 does
    // not stay so with a factor of 1 but comes out at 26, the size that the empty title gets at
    // the end, too.
    title()->setFontSize(30);
    setButtonTitle(button, "Build", 0.8f, 1.2f, true);
    EXPECT_EQ(title()->getFontSize(), 24);
    EXPECT_EQ(button->getTitleForState(ControlState::disabled), "Build");
    title()->setFontSize(40);
    setButtonTitle(button, "Build", 1, 1, true);
    EXPECT_EQ(title()->getFontSize(), 26);
    const std::string longTitle = "A title that is far too long for a button of this width";
    setButtonTitle(button, longTitle.c_str(), 0.9f, 0.9f, false);
    const float fitting = title()->getFontSize();
    const auto measured = [&](float size)
    { return SystemLabel::measure(longTitle, title()->getFontName(), size).width; };
    // The size found must fit 0.9 of the button's width, and a size 2 larger must not, so the
    // title is shrunk no further than needed.
    EXPECT_LE(measured(fitting), 0.9f * button->getContentSize().width);
    EXPECT_GT(measured(fitting + 2), 0.9f * button->getContentSize().width);
    // A null title counts as an empty one, and the size recovers from the shrinking for the long
    // title before it.
    setButtonTitle(button, nullptr, 1, 1, false);
    EXPECT_EQ(title()->getFontSize(), 26);
    EXPECT_EQ(button->getTitleForState(ControlState::normal), "");
}

TEST_F(Labels, LookUpTheirTextIds)
{
    madeUp({"no such text"});
    const std::string known = localText("102209");
    ASSERT_FALSE(known.empty());
    // A second underscore after LID is skipped, but a further part, as in LID_0_102209, leaves the
    // text as it is, and so does another prefix. A well-formed id without a text shows nothing,
    // not the id.
    const std::pair<std::string, std::string> cases[] = {{"LID_102209", known},
                                                         {"LID__102209", known},
                                                         {"LID_0_102209", "LID_0_102209"},
                                                         {"ID_102209", "ID_102209"},
                                                         {"LID_no such text", ""}};
    for (const auto& [text, shown] : cases)
    {
        CCLabelLocal* label = CCLabelLocal::create();
        label->setString(text);
        label->onNodeLoaded(label, nullptr);
        EXPECT_EQ(label->getString(), shown) << text;
    }
}

TEST_F(Labels, ShowLinksOfPagesUnderlined)
{
    // Flattens a page into its order of drawing: the text of each line, and the word "link" for
    // each touch layer. Both lie in the page's first child, and nodes of other kinds are passed
    // over.
    const auto lines = [](const HtmlLabelTFNode* page)
    {
        std::vector<std::string> texts;
        for (Node* node : page->getChildren()[0]->getChildren())
        {
            if (const auto* line = dynamic_cast<SystemLabel*>(node))
                texts.emplace_back(line->getString());
            else if (dynamic_cast<HtmlBGTouchLayer*>(node))
                texts.emplace_back("link");
        }
        return texts;
    };
    HtmlLabelTFNode* page = HtmlLabelTFNode::create("", 20, 300);
    page->setTextStr("Read <a href=\"https://a\">this</a> or <a href=\"https://b\">that</a>\n\nBye");
    // The layers of a line's links follow its text, here two after the first line. The empty line
    // between the breaks counts as well, so the page is three lines high.
    EXPECT_THAT(lines(page), ElementsAre("Read this or that", "link", "link", "", "Bye"));
    EXPECT_EQ(page->getContentSize(), Size(300, 3 * page->getTextDimension("").height));
    page->setTextStr("<a href=\"https://a\">A link that never ends and needs more than one line");
    // A link without an end tag runs to the end of the text and gets one touch layer for each line
    // it covers. Where the line breaks depends on the font, so the texts are left open.
    EXPECT_THAT(lines(page), ElementsAre(testing::_, "link", testing::_, "link"));
    // About a million opening brackets and not one tag: they must come out as plain text over many
    // lines, and in reasonable time.
    page->setTextStr(std::string(1 << 20, '<'));
    EXPECT_GT(lines(page).size(), 1000u);
}

TEST_F(Labels, KeepFontSizeAndScaleApart)
{
    CCLabelQJ* label = CCLabelQJ::create("Iron ore");
    const Size natural = label->getContentSize();
    EXPECT_GT(natural.width, natural.height);
    // The same object gives another answer through a Node pointer, so getContentSize goes by the
    // static type here. Code that holds the label as a Node does not see its text size.
    expectSize(static_cast<Node*>(label)->getContentSize(), 0, 0);
    label->setScale(0.8f);
    EXPECT_FLOAT_EQ(label->getScaleX(), 0.8f);
    EXPECT_FLOAT_EQ(label->getScaleY(), 0.8f);
    EXPECT_FLOAT_EQ(label->getScale(), 0.4f);
    // The origin scale is the scale times font size over 30, the size at which it equals the
    // scale. The label starts at 24, so 0.8 * 24 / 30 = 0.64, and at size 30 it is 0.8.
    EXPECT_FLOAT_EQ(label->getOriginScaleX(), 0.64f);
    label->setFontSize(30);
    EXPECT_FLOAT_EQ(label->getOriginScaleY(), 0.8f);
    label->setScaleX(2);
    // The content size is counted at the bitmap font's own size and ignores both font size and
    // scale. The bounding box and the shown size include them.
    expectSize(label->getContentSize(), natural.width, natural.height);
    expectSize(label->boundingBox().size, natural.width * 2, natural.height * 0.8f);
    expectSize(label->getShownSize(), natural.width * 2, natural.height * 0.8f);

    label->setScale(1);
    // The limit only narrows: one unit more than needed leaves the scale at 1, and a quarter of
    // the width makes it 0.25.
    label->setMaxScaleXByWidth(natural.width + 1);
    EXPECT_FLOAT_EQ(label->getScaleX(), 1);
    label->setMaxScaleXByWidth(natural.width / 4);
    EXPECT_FLOAT_EQ(label->getScaleX(), 0.25f);
    EXPECT_FALSE(CCLabelQJ::create("no such font", "missing.fnt"));
}

TEST_F(Labels, NarrowThemselvesToTheRoomOfTheirLayout)
{
    JavaBridge::start(JavaMachine::vm());     // draws the Arabic ones
    CCBLoadFile("Example", nullptr, nullptr); // adds the game's loaders
    const std::filesystem::path file = std::filesystem::temp_directory_path() / "LabelsWithRoom.ccbi";
    // The stream is a temporary that closes at the end of the statement, so the file is complete
    // before it is read. The first four labels try the room together with a scale; the last two
    // differ only in the room, to show that it does not alter wrapping.
    std::ofstream(file) << R"(Node 640x100
  CCLabelQJ font 30 scale 0.8 room 100
  CCLabelQJTTF font 30 scale 0.8 room 100
  CCLabelLocal font 30 scale 0.8 room 100
  SystemLabel font 30 scale 0.8 room 100
  CCLabelQJ 100x0 font 20 room 100
  CCLabelQJ 100x0 font 20)";
    for (const char* code : {"en", "fr", "ar"})
    {
        const Language language(code);
        // Read again for each language, as a label takes its kind when it is made.
        const Node* root = LayoutReader::create()->readNodeGraphFromFile(file, nullptr, {640, 1136});
        const std::vector<Node*>& labels = root->getChildren();
        // Sets the text through the interface that all these label classes share, and returns the
        // size with scale and narrowing included.
        const auto write = [&](size_t label, const char* text)
        {
            dynamic_cast<LabelProtocol*>(labels[label])->setString(text);
            return labels[label]->boundingBox().size;
        };
        for (size_t i = 0; i < 4; ++i)
        {
            SCOPED_TRACE(code + std::to_string(i));
            const Size size = write(i, "Iron");
            // A text that is too long is squeezed to 100 in width alone; its height stays that of
            // the short one.
            expectSize(write(i, "The iron of the northern mountains"), 100, size.height);
            // Takes the layout's 0.8 out again. The long text must still be 100 wide, and "Iron"
            // must then show at the full scale, so the narrowing belongs to the text and never
            // becomes part of the scale.
            labels[i]->setScaleX(labels[i]->getScaleX() / 0.8f);
            labels[i]->setScaleY(labels[i]->getScaleY() / 0.8f);
            expectSize(labels[i]->boundingBox().size, 100, size.height / 0.8f);
            expectSize(write(i, "Iron"), size.width / 0.8f, size.height / 0.8f);
            EXPECT_FLOAT_EQ(write(i, "Железо северных гор и лесов").width, 100);
        }
        // A word may be longer than its line, and has no effect on where later texts wrap.
        EXPECT_FLOAT_EQ(write(4, "Donaudampfschifffahrt").width, 100);
        // Label 4 has just held the overlong word and label 5 has not, yet both must wrap this
        // text to the same size.
        EXPECT_EQ(write(4, "The iron of the far north"), write(5, "The iron of the far north"));
    }
    std::filesystem::remove(file);
}

TEST_F(Labels, WriteTheNamesOfAllPlayers)
{
    CCLabelQJ* label = CCLabelQJ::create("Iron", 40);
    // Size 40 at half scale shows like size 20, which is what the widths are measured with below.
    label->setScale(0.5f);
    label->setColor({0, 200, 0});
    // On a black ground, green 200 at opacity 128 of 255 gives 200 * 128 / 255, about 100, the
    // brightness expected further down.
    label->setOpacity(128);
    label->setPosition(320, 500);
    scene()->addChild(label);
    // Draws a frame first and then reads the whole window, so that the pixels belong to the
    // current text.
    const auto drawn = [&]
    {
        frame();
        std::vector<Color4B> pixels(size_t(width) * height);
        glReadPixels(0, 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());
        return pixels;
    };
    const std::vector<Color4B> iron = drawn();

    for (const char* name : {"Ольга", "李小龙", "Ελένη is blocked now. \U0001F409", "♛♥"})
    {
        SCOPED_TRACE(name);
        label->setString(name);
        EXPECT_NEAR(label->getShownSize().width, SystemLabel::measure(name, "", 20).width, 4);
        const std::vector<Color4B> pixels = drawn();
        Color4B brightest{0, 0, 0, 0};
        int left = width;
        int right = 0;
        for (int i = 0; i < width * height; ++i)
        {
            const Color4B& pixel = pixels[i];
            brightest = {std::max(brightest.r, pixel.r), std::max(brightest.g, pixel.g),
                         std::max(brightest.b, pixel.b), 0};
            if (pixel.g > 0)
            {
                // Pixels come row by row, so the remainder by the width is the column. The
                // outermost green columns must agree with the bounding box to within 3 pixels.
                left = std::min(left, i % width);
                right = std::max(right, i % width);
            }
        }
        // No red or blue at all means that even the dragon sign is drawn in the label's colour and
        // not in its own.
        EXPECT_EQ(brightest.r + brightest.b, 0);
        EXPECT_NEAR(brightest.g, 100, 2);
        EXPECT_NEAR(left, label->boundingBox().minX() + 320, 3);
        EXPECT_NEAR(right, label->boundingBox().maxX() + 320, 3);
    }

    // What neither font can write changes no look.
    for (const char* text : {"Iron", "Ir\ton", "\ufeffIron\u200b", "Iron\U0001F409\ufe0f"})
    {
        label->setString(text);
        EXPECT_TRUE(drawn() == iron) << text;
    }

    label->setDimensions({160, 0}); // times its scale
    // Taken while the text is still one line. The width of 160 at scale 0.5 leaves room for 80, so
    // the three words below need a line each.
    const float line = label->getShownSize().height;
    label->setString("Ольга Ольга Ольга");
    EXPECT_LE(label->getShownSize().width, 80);
    EXPECT_NEAR(label->getShownSize().height, 3 * line, 4);
}

TEST_F(Labels, KeepTheirFontInAnyColour)
{
    CCLabelQJ* label = CCLabelQJ::create("Mail, 12", 24);
    scene()->addChild(label);
    // The label's first child does the drawing. The pointer is kept across setColor, so the check
    // also relies on that child not being replaced.
    const auto* drawn = dynamic_cast<BitmapLabel*>(label->getChildren().front());
    ASSERT_TRUE(drawn);
    const Texture* font = drawn->getTexture();
    label->setColor({96, 49, 0});
    EXPECT_EQ(drawn->getTexture(), font);
}

TEST_F(Labels, FollowTheLanguage)
{
    // Bitmap and rich text exclude each other, and three of the languages have neither. A region
    // after the language is accepted, as in ar_SA.
    const struct
    {
        const char* code;
        bool bitmap;
        bool rich;
    } cases[] = {{"en", true, false},     {"de", true, false},     {"ar_SA", false, true},
                 {"zh_CN", false, false}, {"pt_BR", false, false}, {"fa", false, false}};
    for (const auto& language : cases)
    {
        EXPECT_EQ(CCLabelQJ::canBeSupportedWithBmpFont(language.code), language.bitmap) << language.code;
        EXPECT_EQ(CCLabelQJ::canUseRich(language.code), language.rich) << language.code;
    }

    const Language french("fr");
    CCLabelQJ* label = CCLabelQJ::create("R\u00e9colte \u4e2d", 20);
    EXPECT_FLOAT_EQ(label->getFontSize(), 20);
    // The scale is 1 at size 20, where a bitmap label would have 20 / 30, so this one is drawn by
    // the system font.
    EXPECT_FLOAT_EQ(label->getOriginScaleX(), 1);
    label->setDimensions({60, 0});
    EXPECT_FLOAT_EQ(label->getContentSize().width, 60);

    // Digits fly in the bitmap font everywhere; such a label stays what it is.
    CCLabelQJ::enableBmFont(true);
    CCLabelQJ* digits = CCLabelQJ::create("+120");
    // Switched off before the size changes: the scale of 15 / 30 = 0.5 shows that the label still
    // counts in the bitmap font.
    CCLabelQJ::enableBmFont(false);
    digits->setFontSize(15);
    EXPECT_FLOAT_EQ(digits->getOriginScaleX(), 0.5f);
}

TEST_F(Labels, TakeAnyText)
{
    for (const char* code : {"en", "fr"})
    {
        const Language language(code);
        CCLabelQJ* label = CCLabelQJ::create();
        // Without the flag, the percent sign is plain text and the extra argument is ignored. With
        // it, the text is a printf format.
        label->setString("50%", false, 1);
        EXPECT_STREQ(label->getString(), "50%");
        label->setString("%d/%d", true, 3, 10);
        EXPECT_STREQ(label->getString(), "3/10");
        label->setString("%1100000d", true, 7);
        // Formatted text is cut at 1023999 characters, although the format asks for 1100000.
        EXPECT_EQ(strlen(label->getString()), 1023999u);
        label->setString("");
        EXPECT_STREQ(label->getString(), "");
        std::string bytes;
        // The remainder plus 1 lies between 1 and 255, for example 38 for i = 1. A zero never
        // occurs, as it would end the string early, but plenty of bytes that are not valid UTF-8
        // do.
        for (int i = 1; i < 4096; ++i)
            bytes += static_cast<char>(i * 37 % 255 + 1);
        label->setString(bytes);
        EXPECT_EQ(label->getString(), bytes);
        scene()->addChild(label);
        // Keeping such bytes is not enough, they must also get through drawing.
        frame();
    }
}

TEST_F(Labels, TakeColourAndOpacityFromWhatTheyLieIn)
{
    Sprite* panel = Sprite::create();
    // Without this, the panel would keep its opacity to itself.
    panel->setCascadeOpacityEnabled(true);
    panel->setOpacity(100);
    CCLabelQJ* label = CCLabelQJ::create("Iron");
    panel->addChild(label);
    EXPECT_EQ(label->getDisplayedOpacity(), 100);
    panel->setOpacity(50);
    EXPECT_EQ(label->getDisplayedOpacity(), 50);
    label->removeFromParent();
    EXPECT_EQ(label->getDisplayedOpacity(), 255);
}

TEST_F(Labels, FloatAndGo)
{
    for (int type = -1; type < 7; ++type)
    {
        SCOPED_TRACE(type);
        CCFloatingText* text = CCFloatingText::create("+5", 32);
        // Watches without keeping the text alive, so it can tell at the end that the text has
        // removed itself.
        const WeakNode watched(text);
        text->setFloatingType(static_cast<FloatingTypeEnum>(type));
        text->setColor({0, 255, 0});
        text->setCurValueStr("+50");
        auto* label = dynamic_cast<CCLabelQJ*>(text->getChildren().at(0));
        // The new value must keep the colour that was set before it.
        EXPECT_EQ(label->getColor(), (Color3B{0, 255, 0}));
        scene()->addChild(text);
        text->startAnimation();
        pass(550ms);
        EXPECT_TRUE(text->isRunning());
        // About halfway, type 5 still lies at the origin and all the others have moved. They have
        // also begun to fade, which is not asked of type 5: the 0 in its place lets the next check
        // pass.
        EXPECT_NE(text->getPosition() == Point(), type != 5);
        EXPECT_LT(type == 5 ? 0 : label->getDisplayedOpacity(), 255);
        pass(1s);
        EXPECT_FALSE(watched);
    }
}

TEST_F(Labels, OfOneBatchAreDrawnTogether)
{
    CCLabelBatchNode* batch = CCLabelBatchNode::create("Arial_Bold.fnt");
    scene()->addChild(batch);
    for (int i = 0; i < 50; ++i)
        CCLabelBatch::create("Level " + std::to_string(i), batch)->setPosition(Point(300, 20.f * i));
    EXPECT_EQ(batch->getChildrenCount(), 50);
    frame();
    // All 50 labels share the batch's texture and go out in a single draw call.
    EXPECT_EQ(Director::shared()->getDrawCalls(), 1u);
    EXPECT_FALSE(CCLabelBatchNode::create("missing.fnt"));
    EXPECT_FALSE(CCLabelBatch::create("Level", nullptr));
}

TEST_F(Labels, AreJoinedByThePicturesOfPlayers)
{
    const std::string urls[] = {"http://127.0.0.1:9/wolf.png", "http://127.0.0.1:9/damaged.png"};
    Image picture;
    // Three bytes a pixel without alpha, so 160 * 80 * 3 = 38400 bytes.
    ASSERT_TRUE(picture.initWithPixels(std::string(160 * 80 * 3, 'x').data(), 160, 80, false));
    std::string files[2];
    for (int i = 0; i < 2; ++i)
    {
        // Both files are put into the cache beforehand, the first a real picture and the second
        // just text, so the first needs no download.
        files[i] = ZVUrlImageCache::shared()->getCachePath(urls[i]);
        i == 0 ? void(picture.saveToFile(files[i])) : void(std::ofstream(files[i]) << "no picture");
        // The file times are taken from the game's clock, which need not agree with the system's.
        utimbuf now{static_cast<time_t>(Clock::now()), static_cast<time_t>(Clock::now())};
        utime(files[i].c_str(), &now);
    }
    Node* place = Node::create();
    place->addChild(Sprite::create());
    UploadImageController::shared()->setUploadImageFlag(0);
    ZVHeadImgNode::create()->initHeadImgUrl2(place, urls[0], 1, 80, true);
    // With the flag at 0 the picture is not used, and the place keeps its empty sprite.
    EXPECT_EQ(place->getChildren()[0]->getContentSize(), Size());

    UploadImageController::shared()->setUploadImageFlag(1);
    ZVHeadImgNode::create()->initHeadImgUrl2(place, urls[0], 1, 80, true, {5, 6});
    ASSERT_EQ(place->getChildrenCount(), 1);
    // The new picture takes the old sprite's place. Its longer side is fitted to 80, so 160x80
    // becomes 80x40.
    EXPECT_EQ(place->getChildren()[0]->boundingBox().size, Size(80, 40));
    EXPECT_EQ(place->getChildren()[0]->getPosition(), Point(5, 6));
    Sprite* portrait = Sprite::create();
    ZVHeadImgNode::create()->initHeadImgUrl(portrait, urls[0], 0.5f);
    EXPECT_EQ(portrait->boundingBox().size.width, 45);

    ZVHeadImgNode::create()->initHeadImgUrl2(place, urls[1], 1, 80, true);
    EXPECT_FALSE(std::filesystem::exists(files[1])); // and it is fetched again
    EXPECT_EQ(place->getChildrenCount(), 1);
    // The flag belongs to a shared controller and has to be put back for later tests. The second
    // file is already gone by now.
    UploadImageController::shared()->setUploadImageFlag(0);
    std::filesystem::remove(files[0]);
}
