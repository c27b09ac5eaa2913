/*
 * Explains a kind of place on the world map with headings, texts and pictures in a scrolling list.
 * init loads the sheet and layout and hands the kind to fill, which looks it up in two tables,
 * with "Gold" handled apart. fill writes each block through fillBlock, using cards drawn by addPic
 * or a plain picture. layOut then stacks the blocks and puts them into the list that addList
 * makes. The tables hold text keys, which are translated only when a block is filled.
 */
#include "view/popup/dialogs/TipsWithPicView.h"

#include "Ext/CCLoadSprite.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/LocalController.h"
#include "engine/control/Button.h"
#include "engine/control/ScrollView.h"
#include "engine/director/Director.h"
#include "engine/draw/Sprite.h"

#include <algorithm>
#include <iterator>

namespace
{
constexpr int pictureSheet = 505;
/** Heading, picture and the gap below the text of a block. */
constexpr int blockHeight = 270 + 20;

constexpr const char* gatherIcon = "tile_pop_icon1.png";
constexpr const char* attackIcon = "tile_pop_icon4.png";
constexpr const char* occupied = "world_occupy_other.png";

/** Fields that players gather from or take from each other. */
struct Field
{
    // Matched exactly against the kind given to create.
    const char* kind;
    const char* name;
    // Text keys for the first and the second block of the field's page.
    const char* gathering;
    const char* attacking;
    const char* picture;
};
constexpr Field fields[] = {{"Food", "102013", "108769", "108770", "0020.png"},
                            {"Wood", "102011", "108771", "108772", "0017.png"},
                            {"Iron", "102012", "108773", "108774", "0019.png"},
                            {"Stone", "102010", "108775", "108776", "0018.png"}};

/** Kinds with one text. The alliance's fields have only their title. */
struct Place
{
    const char* kind;
    const char* title;
    const char* text;
    // How many blocks stay visible; with 0 just the title above the list remains.
    int blocks;
};
constexpr Place places[] = {{"Monster", "108765", "108780", 1},
                            {"TerritoryFood", "115387", "115391", 0},
                            {"TerritoryWood", "115388", "115391", 0},
                            {"TerritoryIron", "115389", "115391", 0},
                            {"TerritoryStone", "115390", "115391", 0}};

Sprite* spriteAt(const std::string& frame, const Point& place)
{
    Sprite* sprite = CCLoadSprite::createSprite(frame);
    sprite->setPosition(place);
    return sprite;
}

// The anchor in the lower left corner lets a picture or card fill its place from the origin, while
// spriteAt places a sprite by its own default anchor.
Sprite* ground(const std::string& frame)
{
    Sprite* sprite = CCLoadSprite::createSprite(frame);
    sprite->setAnchorPoint({0, 0});
    return sprite;
}
} // namespace

TipsWithPicView::TipsWithPicView() = default;
TipsWithPicView::~TipsWithPicView() = default;

TipsWithPicView* TipsWithPicView::create(const std::string& kind)
{
    // The cast picks the init that takes a kind, as the bare name would be ambiguous among
    // overloads.
    return createWith<TipsWithPicView>(
        static_cast<bool (TipsWithPicView::*)(const std::string&)>(&TipsWithPicView::init), kind);
}

bool TipsWithPicView::init(const std::string& kind)
{
    PopupBaseView::init();
    setIsHDPanel(true);
    CCLoadSprite::doResourceByCommonIndex(pictureSheet, true);
    // Pairs with the loading above, so the sheet is given back when the view is cleaned up.
    setCleanFunction([] { CCLoadSprite::doResourceByCommonIndex(pictureSheet, false); });
    loadLayout(this, "TipsWithPicView", Director::shared()->getWinSize());
    fill(kind);
    return true;
}

void TipsWithPicView::fill(const std::string& kind)
{
    // A kind found in neither table and not "Gold" changes nothing, and the layout stays as it was
    // loaded.
    if (const auto* field = std::ranges::find(fields, kind, &Field::kind); field != std::end(fields))
    {
        const std::string name = localText(field->name);
        m_infoLabel1->setString(localText("108764", {name}));
        fillBlock(0, localText("108766", {name}), field->gathering, addPic(field->picture, gatherIcon, ""));
        fillBlock(1, localText("108767", {name}), field->attacking,
                  addPic(field->picture, attackIcon, occupied));
        layOut(2);
    }
    else if (kind == "Gold")
    {
        const std::string name = localText("108581");
        m_infoLabel1->setString(localText("108764", {name}));
        // The first block for gold has a picture of its own, so the two usual blocks move down by
        // one.
        fillBlock(0, localText("108768"), "108777", ground("guide_info_gold_2.png"));
        fillBlock(1, localText("108766", {name}), "108778", addPic("0021.png", gatherIcon, ""));
        fillBlock(2, localText("108767", {name}), "108779", addPic("0021.png", attackIcon, occupied));
        layOut(3);
    }
    else if (const auto* place = std::ranges::find(places, kind, &Place::kind); place != std::end(places))
    {
        m_infoLabel1->setString(localText(place->title));
        fillBlock(0, localText(place->title), place->text, ground("guide_info_mazz.png"));
        // For "Monster" this hides all blocks but the first; for the alliance's fields it starts
        // at 0 and hides that one too.
        for (int i = place->blocks; i < blockCount; ++i)
            m_infoNode[i]->setVisible(false);
        // A list as high as its view has nothing to scroll, and its offset comes to 0.
        addList(m_infoList->getContentSize().height);
        m_scrollView->addChild(m_infoNode[0]);
    }
}

void TipsWithPicView::fillBlock(int block, const std::string& heading, const std::string& text, Node* picture)
{
    // The heading arrives translated, the text as a key.
    m_heading[block]->setString(heading);
    m_text[block]->setString(localText(text));
    m_spriteNode[block]->addChild(picture);
}

void TipsWithPicView::layOut(int blocks)
{
    // A block hangs from its node, whose place counts from the end of the list.
    float top = 0;
    // Runs from the last block up, because y grows upwards. With texts 60 and 40 high the second
    // block hangs from 290 + 40 = 330 and the first from 330 + 350 = 680, which is also the height
    // of the list.
    for (int i = blockCount - 1; i >= 0; --i)
    {
        m_infoNode[i]->setVisible(i < blocks);
        if (i >= blocks)
            continue;
        const CCLabelQJ* text = m_text[i];
        const float height = text ? text->getShownSize().height : 0;
        top += static_cast<float>(blockHeight + static_cast<int>(height));
        m_infoNode[i]->setPositionY(top);
    }
    // addList creates m_scrollView, so it must run before the blocks are added to it.
    addList(top);
    for (int i = 0; i < blocks; ++i)
        m_scrollView->addChild(m_infoNode[i]);
}

void TipsWithPicView::addList(float height)
{
    const Size view = m_infoList->getContentSize();
    m_scrollView = ScrollView::create(view);
    m_scrollView->setContentSize({view.width, height});
    m_scrollView->setDirection(ScrollDirection::vertical);
    // Starts the list at its top: a content of 680 in a view of 500 is shifted by -180.
    m_scrollView->setContentOffset({0, view.height - height});
    // Empties the holder first, so that it contains only the new list.
    m_infoList->removeAllChildren();
    m_infoList->addChild(m_scrollView);
}

Node* TipsWithPicView::addPic(const std::string& picture, const std::string& icon, const std::string& overlay)
{
    constexpr Point button(283, 157);
    Node* card = Node::create();
    Sprite* back = ground("intro_bg.png");
    // Doubled from the lower left corner, so the card's origin stays put.
    back->setScale(2);
    card->addChild(back);
    card->addChild(spriteAt(picture, {150, 65}));
    if (!icon.empty())
    {
        Sprite* buttonGround = spriteAt("bnt_02.png", button);
        card->addChild(buttonGround);
        card->addChild(spriteAt(icon, button));
        // The arrow stands 15 inside the button's left edge: with a button 100 wide its x is 283 -
        // (50 - 15) = 248.
        Sprite* arrow =
            spriteAt("UI_world_Arrow.png", button - Point(buttonGround->getContentSize().width / 2 - 15, 0));
        arrow->setFlipX(true);
        card->addChild(arrow);
    }
    // Added last, so it lies over the picture.
    if (!overlay.empty())
        card->addChild(spriteAt(overlay, {150, 155}));
    return card;
}

bool TipsWithPicView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    // The layout numbers its labels in one row, so from 2 on the even ones are headings and the
    // odd ones the texts below them.
    return bindMembers(this, target, name, node)
        .MEMBERS(m_infoLabel1)
        .as("m_infoLabel2", m_heading[0])
        .as("m_infoLabel3", m_text[0])
        .as("m_infoLabel4", m_heading[1])
        .as("m_infoLabel5", m_text[1])
        .as("m_infoLabel6", m_heading[2])
        .as("m_infoLabel7", m_text[2])
        .asFamily("m_spriteNode", m_spriteNode)
        .asFamily("m_infoNode", m_infoNode)
        .MEMBERS(m_infoList, m_closeBtn);
}

ControlHandler TipsWithPicView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onCloseBtnClick", &TipsWithPicView::onCloseClick);
}

void TipsWithPicView::onCloseClick(RefObject* /*sender*/, unsigned /*event*/)
{
    closeSelf();
}
