/*
 * Shows what a box holds as a grid of entries on a popup. The rewards text is cut up once, when
 * the popup is created, and each usable piece becomes a node of its own. An entry loads its
 * layout, which binds its picture holder and labels, and then fills them from its kind, id and
 * count. Popup and entries share no state afterwards, so an entry can be given new data by itself.
 */
#include "view/popup/store/StoreMallCellTip.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/NumberLists.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"

StoreMallCellTip* StoreMallCellTip::create(const std::string& rewards, const std::string& title,
                                           float /*width*/, HorizontalAlignment /*alignment*/)
{
    return createWith<StoreMallCellTip>(&StoreMallCellTip::init, rewards, title);
}

bool StoreMallCellTip::init(const std::string& rewards, const std::string& title)
{
    constexpr int perLine = 4;
    constexpr Size step(113.5f, 155);
    PopupBaseView::init();
    setIsHDPanel(true);
    setModelLayerOpacity(0);
    CCBLoadFile("StoreMallCellTip", this, this);
    m_titleName->setString(title);
    int shown = 0;
    // With "101;5|102;3" the loop runs twice and makes an entry for id 101 with count 5, then one
    // for id 102 with count 3.
    for (const std::string& reward : CCCommonUtils::splitString(rewards, "|"))
    {
        // A piece without both id and count is skipped and leaves no gap, because the running
        // number goes up only for entries that are added.
        const std::vector<int> fields = numbersOf(reward);
        if (fields.size() < 2)
            continue;
        Node* entry =
            StoreMallCellTipReward::create(StoreMallCellTipReward::item, fields[0], fields[1], 0, false);
        const auto [line, column] = std::div(shown++, perLine);
        entry->setPosition(static_cast<float>(column) * step.width, -static_cast<float>(line) * step.height);
        m_rewardList->addChild(entry);
    }
    return true;
}

bool StoreMallCellTip::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_rewardList, m_rewardBG, m_titleName);
}

// An entry

StoreMallCellTipReward* StoreMallCellTipReward::create(int kind, int id, int count, int extra, bool gray)
{
    return createWith<StoreMallCellTipReward>(&StoreMallCellTipReward::init, kind, id, count, extra, gray);
}

bool StoreMallCellTipReward::init(int kind, int id, int count, int extra, bool gray)
{
    // The layout must come first: setData uses the picture holder and the labels without a check,
    // and loading binds them.
    loadLayout(this, "StoreMallCellRewardTip");
    setData(kind, id, count, extra, gray);
    return true;
}

bool StoreMallCellTipReward::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_picNode, m_nameText, m_numText);
}

void StoreMallCellTipReward::setData(int kind, int id, int count, int /*extra*/, bool gray)
{
    // For the two item kinds the id picks picture and name; for a resource the kind itself does,
    // and the id has no effect.
    const bool isItem = kind == item || kind == shippedItem;
    const std::string key = std::to_string(id);
    const std::string frame =
        isItem ? CCCommonUtils::getIcon(key) : CCCommonUtils::getResourceIconByType(kind);
    Sprite* icon = kind == item ? CCLoadSprite::createSprite(frame, true, CCLoadSpriteType::goods)
                                : CCLoadSprite::createSprite(frame);
    // The old picture goes first, so that a second call replaces it and doesn't stack another on
    // top.
    m_picNode->removeAllChildren();
    m_picNode->addChild(icon);
    m_nameText->setString(isItem ? CCCommonUtils::getNameById(key)
                                 : CCCommonUtils::getResourceNameByType(kind));
    m_numText->setString(CC_ITOA(count));
    if (gray)
    {
        constexpr Color3B dull{90, 85, 81};
        icon->setColor(dull);
        m_numText->setColor(dull);
        m_nameText->setColor(dull);
    }
}
