/*
 * Lays out the game's kinds of text on one stage, from top to bottom, and takes a single picture
 * of them. Which renderer draws a CCLabelQJ depends on switches that belong to the class and not
 * to the label, so the order of switches and labels matters. Bitmap labels come first, then the
 * platform's font and the Arabic text, and then the switches go back for the rest.
 */
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCFloatingText.h"
#include "Ext/GUI/CCLabelBatch.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/CCRichLabel/CCRichLabelTTF.h"
#include "Ext/GUI/HtmlLabelTFNode.h"
#include "engine/control/Button.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/SpriteFrameCache.h"
#include "engine/node/Layer.h"
#include "engine/node/Scene.h"
#include "kit/Game.h"

/** The kinds of texts that players see, each in the font of its language. */
class LabelGallery : public Game
{
protected:
    void place(Node* node, float x, float y)
    {
        // Leaves just this helper when a node is missing; the test itself goes on.
        ASSERT_TRUE(node);
        node->setPosition(x, y);
        stage->addChild(node);
    }
    void heading(const char* text, float y)
    {
        // A label like those it describes, so it too follows the switches in force when it is
        // made.
        CCLabelQJ* label = CCLabelQJ::create(text, 20);
        label->setColor({150, 180, 210});
        label->setAnchorPoint({0, 0.5f});
        place(label, 40, y);
    }

    LayerColor* stage = nullptr;
};

TEST_F(LabelGallery, ShowsEveryKindOfText)
{
    SpriteFrameCache::shared()->addSpriteFramesWithFile("Common/Common_1.plist");
    stage = LayerColor::create({30, 40, 55, 255});
    scene()->addChild(stage);

    heading("Bitmap font: English, German, Spanish", 1090);
    CCLabelQJ* title = CCLabelQJ::create("Alliance help", 44);
    title->setColor({255, 220, 120});
    place(title, 320, 1040);
    // Wraps at a width of 560; the height of 0 sets no limit.
    CCLabelQJ* text = CCLabelQJ::create("Your allies can shorten every construction. Ask them for help!", 24,
                                        {560, 0}, HorizontalAlignment::center, VerticalAlignment::top);
    place(text, 320, 965);

    heading("The platform's font: French, Russian", 905);
    // Both headings are made before the switch below, so they keep the bitmap font.
    heading("The shell's renderer: Arabic", 775);
    CCLabelQJ::enableBmFont(false);
    place(CCLabelQJ::create("Forteresse am\u00e9lior\u00e9e", 32), 320, 870);
    place(CCLabelQJ::create("\u041a\u0440\u0435\u043f\u043e\u0441\u0442\u044c "
                            "\u0443\u043b\u0443\u0447\u0448\u0435\u043d\u0430",
                            32),
          320, 825);

    // On top of the bitmap font being off, for the Arabic text alone.
    CCLabelQJ::enableRichFont(true);
    place(CCLabelQJ::create("\u0645\u0631\u062d\u0628\u0627 \u0628\u0643 \u0641\u064a "
                            "\u0627\u0644\u0645\u062f\u064a\u0646\u0629 12",
                            34),
          320, 735);
    // Both switches go back to where they were, or the headings and labels below, and tests that
    // run later in the same process, would change their font.
    CCLabelQJ::enableRichFont(false);
    CCLabelQJ::enableBmFont(true);

    heading("Rich text with links, stroke and shadow", 680);
    // The tags nest and close in reverse order: the name has a colour of its own inside that of
    // the whole sentence, which goes on after it. Colours are written with alpha first, so the
    // link's background of 00000000 can't be seen until it is clicked.
    CCRichLabelTTF* rich = CCRichLabelTTF::create(
        "[color=ffe8dcc0]The [color=ffffc040]Iron Wolves[/color] attack your city at "
        "[u][color=ff60b0ff][link bg=00000000 bg_click=60ffffff]X:120 Y:455[/link][/color][/u]. "
        "Send troops before noon![/color]",
        "Helvetica", 26, {560, 0}, HorizontalAlignment::left);
    place(rich, 320, 630);
    CCRichLabelTTF* stroked = CCRichLabelTTF::create("Victory", "Helvetica", 48);
    stroked->enableStroke({120, 40, 0}, 3, false);
    // The number is too large for a signed int, so the cast makes the conversion explicit.
    stroked->enableShadow({4, -4}, static_cast<int>(0xc0000000), 2, false);
    stroked->setFontFillColor({255, 220, 120});
    place(stroked, 180, 545);
    CCRichLabelTTF* gradient = CCRichLabelTTF::create("Gradient", "Helvetica", 48);
    gradient->setColor({255, 240, 120, 255}, {255, 80, 0, 255}, {0, -1});
    place(gradient, 460, 545);

    heading("A page with links", 490);
    LayerColor* paper = LayerColor::create({235, 220, 190, 255}, 560, 90);
    place(paper, 40, 380);
    HtmlLabelTFNode* page = HtmlLabelTFNode::create("", 24, 530);
    page->setTextStr("News of the realm: read <a href=\"https://news\">what changed today</a> and "
                     "<a href=\"https://forum\">tell us</a> what you think of it.");
    place(page, 55, 395);

    heading("Button titles that fit, and texts that float", 340);
    CCBLoadFile("Example", nullptr, nullptr); // with the first layout, titles become game labels
    // Longer and longer titles for buttons of the same size, to show how they are made to fit.
    const char* titles[] = {"Build", "Speed up at once", "Ask the whole alliance for help"};
    for (int i = 0; i < 3; ++i)
    {
        Button* button = Button::create(NineSprite::createWithSpriteFrameName("btn_green3.png"));
        button->setPreferredSize({180, 70});
        // At 125, 320 and 515: with a width of 180 this leaves 15 between them.
        place(button, 125 + 195.f * static_cast<float>(i), 280);
        setButtonTitle(button, titles[i], 0.85f, 0.6f, false);
    }
    CCLabelBatchNode* batch = CCLabelBatchNode::create("Arial_Bold_Border.fnt");
    // At the origin, so that the positions of its labels are also those on the stage.
    place(batch, 0, 0);
    // Lv 5 to Lv 30, at 70, 170 and so on up to 570.
    for (int level = 1; level <= 6; ++level)
        CCLabelBatch::create("Lv " + std::to_string(level * 5), batch)
            ->setPosition(Point(100.f * static_cast<float>(level) - 30, 190));
    CCFloatingText* floating = CCFloatingText::create("+1250", 36);
    floating->setColor({120, 255, 120});
    place(floating, 320, 80);
    floating->startAnimation();
    // Short enough to catch the floating text on its way.
    pass(400ms);

    picture("labels");
}
