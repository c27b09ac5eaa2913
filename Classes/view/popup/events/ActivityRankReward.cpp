/*
 * Draws a titled column of rewards, one row for each reward in an array. create() builds the empty
 * panel first, and setData() then makes the rows and picks their order and their side of the
 * title. A row takes its name, amount and picture from ShownReward, except for rewards of the
 * table type, which get name and icon by id and show no amount. getTotalH() gives a caller the
 * height.
 */
#include "view/popup/events/ActivityRankReward.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/LocalController.h"
#include "engine/base/ValueDict.h"
#include "engine/draw/Sprite.h"
#include "view/popup/events/ActivityRewardView.h"
#include "view/popup/events/EventParts.h"
#include "view/shapes/ShownReward.h"

namespace
{
constexpr int tableObject = 17; // a type of reward: anything that the tables name

/** Some of the war's effects have no name in the tables. */
std::string nameOfObject(int id)
{
    // The tables' own name wins; the ids below are tried only if it is empty, and an id found in
    // neither gives an empty name.
    const std::string name = CCCommonUtils::getNameById(std::to_string(id));
    if (!name.empty())
        return name;
    switch (id)
    {
    case 502600:
        return localText("138074");
    case 502601:
        return localText("138075");
    case 502602:
        return localText("138076");
    default:
        return "";
    }
}

void enlargeForPad(CCLabelQJ* label)
{
    if (!label)
        return;
    // Twice the font size at half the scale keeps the text's size but draws it finer: 22 becomes
    // 44 at 0.5.
    label->setScale(0.5f);
    label->setFontSize(label->getFontSize() * 2);
}
} // namespace

// A reward

ActivityRankRewardCell* ActivityRankRewardCell::create(ValueDict* reward)
{
    return createWith<ActivityRankRewardCell>(&ActivityRankRewardCell::init, reward);
}

bool ActivityRankRewardCell::init(ValueDict* reward)
{
    loadLayout(this, "ActivityRewardCell");
    if (isHD())
    {
        enlargeForPad(m_nameTxt);
        // Counted before the scale of 0.5, so the box covers 270 by 60 in the row.
        m_nameTxt->setDimensions({540, 120});
        enlargeForPad(m_numTxt);
    }
    const ShownReward shown = ShownReward::read(reward);
    const bool isObject = shown.type == tableObject;
    m_nameTxt->setString(isObject ? nameOfObject(shown.id) : shown.name());
    m_numTxt->setString(isObject ? "" : "X" + CC_CMDITOA(shown.amount));
    constexpr int iconSize = 45;
    if (isObject)
        m_iconNode->addChild(CCCommonUtils::setSpriteMaxSize(
            CCLoadSprite::createSprite(CCCommonUtils::getIcon(std::to_string(shown.id))), iconSize));
    else
        m_iconNode->addChild(createRewardPicture(shown, iconSize));
    return true;
}

bool ActivityRankRewardCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_iconNode, m_nameTxt, m_numTxt);
}

// The rewards of a rank

ActivityRankReward* ActivityRankReward::create(ValueArray* rewards, const std::string& title, bool titleOnTop,
                                               int kind)
{
    auto* panel = createWith<ActivityRankReward>(&ActivityRankReward::init);
    panel->setData(rewards, title, titleOnTop, kind);
    return panel;
}

bool ActivityRankReward::init()
{
    constexpr int aboveRows = 100000;
    m_titleLabel = CCLabelQJ::create("", 22);
    if (isHD())
        enlargeForPad(m_titleLabel);
    m_titleLabel->setAnchorPoint({0, 0.5f});
    m_titleLabel->setColor({255, 0, 0});
    addChild(m_titleLabel, aboveRows);
    m_rows = Node::create();
    addChild(m_rows);
    return true;
}

void ActivityRankReward::setData(ValueArray* rewards, const std::string& title, bool titleOnTop, int kind)
{
    // Null rewards become an empty array, so that getTotalH() works without a null test.
    m_rewards = rewards ? rewards : ValueArray::create();
    m_rows->removeAllChildren();
    m_titleLabel->setString(title);
    const int count = m_rewards->count();
    if (titleOnTop)
        m_titleLabel->setPositionY(static_cast<float>(count * rowHeight));
    const bool isList = kind >= ActivityRewardView::scoreRanks && kind <= ActivityRewardView::warPlayers;
    for (int i = 0; i < count; ++i)
    {
        // Places count upwards from the panel's origin. For three rewards they are 2, 1, 0 in a
        // list, 0, 1, 2 under a title on top, and -1, -2, -3 otherwise, below the title.
        const int place = isList ? count - 1 - i : titleOnTop ? i : -1 - i;
        Node* row = ActivityRankRewardCell::create(CCCommonUtils::castDict(m_rewards->get(i)));
        row->setPosition(0, static_cast<float>(place * rowHeight));
        m_rows->addChild(row);
    }
}

int ActivityRankReward::getTotalH() const
{
    constexpr int title = 20;
    // The title adds its 20 even where there are no rewards.
    return m_rewards->count() * rowHeight + title;
}
