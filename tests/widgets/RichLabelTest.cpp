/*
 * Checks rich text at three levels: the image that marked text is drawn into, the label that lays
 * touchable links over it, and a sprite with a gradient. Marks in square brackets set colour,
 * underline and links; the image reports a box for each link, and the label turns links into menu
 * items. The drawing needs the Java machine, which the fixture starts before each test. Reader
 * collects the numbers of tapped links, so a test can compare the taps with the targets it has
 * set.
 */
#include "Ext/CCSafeObject.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/CCRichLabel/CCImage_richlabel.h"
#include "Ext/GUI/CCRichLabel/CCMenuItemColor.h"
#include "Ext/GUI/CCRichLabel/CCRichLabelTTF.h"
#include "engine/action/CallActions.h"
#include "engine/base/BoxedValue.h"
#include "engine/node/Scene.h"
#include "engine/platform/JavaBridge.h"
#include "kit/JavaMachine.h"
#include "kit/Screen.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace
{
// Colours are written as alpha, red, green, blue. The text is opaque blue, the link's ground is
// invisible, and while pressed it turns to a half transparent red.
const std::string openLink = "[u][color=ff0000ff][link bg=00000000 bg_click=80ff0000]";
const std::string closeLink = "[/link][/color][/u]";

// A width of 0 means that lines are not wrapped.
ccRichFontDefinition size20(float width = 0)
{
    ccRichFontDefinition definition;
    definition.m_fontSize = 20;
    definition.m_dimensions = {width, 0};
    definition.m_alignment = HorizontalAlignment::left;
    return definition;
}

/** Writes down which links were tapped. */
struct Reader : RefObject
{
    // The action passes the number of the link as a boxed integer. An object of another type would
    // end in a null pointer here.
    void open(RefObject* number) { opened.push_back(dynamic_cast<BoxedInt*>(number)->getValue()); }
    CallAction* opens() { return ObjectCallback::create(this, &Reader::open); }
    std::vector<int> opened;
};
} // namespace

class RichLabels : public Screen
{
protected:
    void begin() override { JavaBridge::start(JavaMachine::vm()); }

    // Finds the items through the tag of the label's menu. A text without links has no such menu
    // and gives an empty list. The items have to be fetched again after the label is redrawn.
    std::vector<CCMenuItemColor*> links(const CCRichLabelTTF* label) const
    {
        std::vector<CCMenuItemColor*> items;
        if (const Node* menu = label->getChildByTag(0x70000))
        {
            for (Node* item : menu->getChildren())
                items.push_back(dynamic_cast<CCMenuItemColor*>(item));
        }
        return items;
    }
};

TEST_F(RichLabels, DrawMarkedTextsInTheirColours)
{
    ccRichFontDefinition definition = size20();
    definition.m_fontFillColor = {255, 0, 0};
    definition.m_shadowEnabled = true;
    definition.m_shadowOffset = {3, -4};
    // The inner colour wins over the one around it, and "[ABC]" is no known mark, so it is shown
    // as it stands.
    CCImage_richlabel image;
    ASSERT_TRUE(image.initWithRichStringShadowStroke(
        "Red [color=ff00FF00][color=ff0000FF]blue[/color][/color] [ABC]", definition));
    int red = 0;
    int blue = 0;
    for (size_t at = 0; at < image.getDataLength(); at += 4)
    {
        // Four bytes a pixel, with red first and blue third. Only pixels in the full colour count,
        // which leaves out the blended edges of the letters.
        red += image.getData()[at] == 255 && image.getData()[at + 2] == 0;
        blue += image.getData()[at] == 0 && image.getData()[at + 2] == 255;
    }
    EXPECT_GT(red, 30);
    EXPECT_GT(blue, 30);
    EXPECT_EQ(image.getShadowStrokePadding(), Point(0, 4)); // it falls to the lower right

    const Size plain = CCImage_richlabel::measureRichString("Red blue [ABC]", "Helvetica", 20, 0);
    // The shadow's offset of (3, -4) makes the image 3 wider and 4 higher than the text alone.
    EXPECT_EQ(Size(image.getWidth(), image.getHeight()), Size(plain.width + 3, plain.height + 4));
    const Size wrapped = CCImage_richlabel::measureRichString("Red blue [ABC]", "Helvetica", 20, 110);
    // A wrapped text reports the width that was asked for, not that of its longest line.
    EXPECT_EQ(wrapped.width, 110);
    EXPECT_NEAR(wrapped.height, 2 * plain.height, 1);
    // A number without a matching alignment must be refused with a message.
    definition.m_vertAlignment = static_cast<VerticalAlignment>(3);
    expectLog("Not supported alignment format!");
    EXPECT_FALSE(image.initWithRichStringShadowStroke("Red", definition));
}

TEST_F(RichLabels, RunFromRightToLeftInArabic)
{
    // The first word of the line is the one at the right.
    CCImage_richlabel image;
    const std::string word = "\u0633\u0644\u0627\u0645";
    // The same word stands at both ends, but only the first is a link, so its box tells on which
    // side the line begins.
    ASSERT_TRUE(image.initWithRichStringShadowStroke(openLink + word + closeLink + " 12 " + word, size20()));
    ASSERT_EQ(image.getLinkMetas().size(), 1u);
    const LinkMeta& first = image.getLinkMetas()[0];
    EXPECT_GT(first.x, image.getWidth() / 2);
    EXPECT_NEAR(first.x + first.width, image.getWidth(), 1);
    // Joined letters take less room than the same ones apart.
    EXPECT_LT(
        CCImage_richlabel::measureRichString(word, "", 40, 0).width,
        CCImage_richlabel::measureRichString("\u0633\u200c\u0644\u200c\u0627\u200c\u0645", "", 40, 0).width);

    // The switches matter only while the label is made. They are put back at once, and the label
    // stays a rich one.
    CCLabelQJ::enableBmFont(false);
    CCLabelQJ::enableRichFont(true);
    CCLabelQJ* label = CCLabelQJ::create(word, 30);
    CCLabelQJ::enableRichFont(false);
    CCLabelQJ::enableBmFont(true);
    EXPECT_GT(label->getContentSize().width, 20);
    label->setColor({255, 0, 0});
    EXPECT_EQ(label->getColor(), (Color3B{255, 0, 0}));
    // Broken UTF-8, a million letters without a space, and nothing: each is returned unchanged.
    // The empty text has to come last, as the size of zero below belongs to it.
    for (const std::string& any :
         {std::string("\xff\xd8\x80 cut \xe4\xb8"), std::string(1 << 20, 'x'), std::string()})
    {
        label->setString(any);
        EXPECT_EQ(label->getString(), any);
    }
    EXPECT_EQ(label->getContentSize(), Size());
}

TEST_F(RichLabels, TellWhichLinkIsTapped)
{
    CCRichLabelTTF* label = CCRichLabelTTF::create("", "", 24, {260, 0}, HorizontalAlignment::left);
    label->setPosition(Point(320, 500));
    scene()->addChild(label);
    const CCSafeObject<Reader> reader(new Reader);
    // The safe pointer holds a reference of its own, so the one from new is given back.
    reader->release();
    // The label has no links yet, so this target has no effect, as the first touch below shows.
    label->setLinkTarget(0, reader->opens());
    label->setString(openLink + "Home" + closeLink + " and " + openLink + "the town in the north" +
                     closeLink);
    const auto items = links(label);
    ASSERT_EQ(items.size(), 3u); // the second one runs over two lines
    touch(items[0]);
    // Links count from 0, so this is the second one, which owns items 1 and 2. Of the three
    // touches only the last, on item 1, is written down, as the number 1.
    label->setLinkTarget(1, reader->opens());
    touch(items[0]);
    touch(items[1]);
    EXPECT_THAT(reader->opened, ElementsAre(1));

    // Both parts of a link over two lines act as one: pressing the first colours the second, and
    // releasing the second frees the first. The other link stays invisible.
    items[1]->selected();
    EXPECT_EQ(items[2]->getColor(), (Color3B{255, 0, 0}));
    EXPECT_EQ(items[0]->getOpacity(), 0);
    items[2]->unselected();
    EXPECT_FALSE(items[1]->isSelected());

    // Drawn anew, links move with the text and keep what they do.
    const float height = items[2]->getContentSize().height;
    label->setFontSize(48);
    // Twice the font size gives twice the height. The old height was saved first, because the old
    // items are not used after the redrawing.
    EXPECT_NEAR(links(label).back()->getContentSize().height, 2 * height, 2);
    touch(links(label).back());
    EXPECT_THAT(reader->opened, ElementsAre(1, 1));
    label->setString("No links");
    EXPECT_THAT(links(label), IsEmpty());
}

TEST(GradientSprite, RunsAlongItsVector)
{
    CCGradientSprite* sprite = CCGradientSprite::create();
    // The vector points down, so the first colour lies along the top edge and the second along the
    // bottom.
    sprite->setColor({255, 0, 0, 255}, {0, 0, 255, 255}, {0, -1});
    sprite->setOpacity(128);
    const Quad& quad = sprite->getQuad();
    // The sprite's opacity takes the place of the alpha of 255 in both colours.
    EXPECT_EQ(quad.topLeft.color, (Color4B{255, 0, 0, 128}));
    EXPECT_EQ(quad.topRight.color, (Color4B{255, 0, 0, 128}));
    EXPECT_EQ(quad.bottomLeft.color, (Color4B{0, 0, 255, 128}));
    // Without a direction there is no gradient, and the bottom takes the first colour as well. The
    // quad is a reference and shows the change.
    sprite->setVector({0, 0});
    EXPECT_EQ(quad.bottomLeft.color, (Color4B{255, 0, 0, 128}));
}
