/*
 * Lists the month cards in a popup, each as a row to claim from or a row to buy. init() collects
 * the card ids from the store's packs once, and generateData() builds all rows from these ids and
 * the current card records. Notices about a claim, a payment or renewed login data lead through
 * refreshData() to the same rebuilding, so no row is ever changed from one kind into the other.
 */
#include "view/popup/offers/MonthCardView.h"

#include "Ext/CCLoadSprite.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/ScalarIn.h"
#include "Net/LogInData.h"
#include "engine/control/ScrollView.h"
#include "engine/director/Director.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "model/GlobalData.h"
#include "model/GoldExchangeItem.h"
#include "model/MonthCardInfo.h"
#include "view/popup/offers/MonthCardRow.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Sheets.h"

#include <algorithm>

MonthCardView* MonthCardView::create()
{
    return createWith<MonthCardView>(&MonthCardView::init);
}

bool MonthCardView::init()
{
    PopupBaseView::init();
    setIsHDPanel(true);
    loadSheets({11, 500, 502, 1100});
    releaseSheetsWith(this, {11, 500, 1100}, {CCLoadSpriteType::goods});
    if (const Node* root = CCBLoadFile("MonthCardView", this, this))
        fitWindow(root->getContentSize());

    // Packs of type "5" are the month cards. The ids are not collected again while the popup is
    // open.
    for (const auto& [id, pack] : GlobalData::shared()->goldExchangeItems)
        if (pack.type == "5")
            m_cardIds.push_back(pack.id);
    m_scrollView = scrollIn(m_infoList, 1);
    m_scrollView->setTouchEnabled(false);
    setTitleName("");
    generateData();
    // Observing starts last, since refreshData() needs the scroll view and the ids.
    for (const char* notice : {refresh, "pay_return", LogInData::renewed})
        observeOnStage(this, notice, &MonthCardView::refreshData);
    return true;
}

void MonthCardView::fitWindow(const Size& layout)
{
    if (!isHD())
    {
        setContentSize(layout);
        changeBGHeight(m_buildBG);
        return;
    }
    // On large screens the background is tiled downwards from the node's origin. The count is
    // rounded up by the `<=`: a height of 2048 gives i from 0 to 20, so 21 tiles cover 2100.
    constexpr int tileHeight = 100;
    const Size window = Director::shared()->getWinSize();
    setContentSize(window);
    for (int i = 0; i <= static_cast<int>(window.height) / tileHeight; ++i)
    {
        Sprite* tile = CCLoadSprite::createSprite("technology_09.png");
        tile->setPositionY(static_cast<float>(-tileHeight * i));
        tile->setScaleX(2.4f);
        m_BGNode->addChild(tile);
    }
}

void MonthCardView::generateData()
{
    auto& cards = GlobalData::shared()->monthCards;
    const float top = m_infoList->getContentSize().height;
    float used = 0;
    m_scrollView->removeAllChildren();
    for (const std::string& id : m_cardIds)
    {
        const auto card = cards.find(id);
        // A card without a record, or with one that has no rewards left, is offered for sale. The
        // cast gives both branches of the choice a common type.
        Node* row = card != cards.end() && card->second.canReward()
                        ? static_cast<Node*>(MonthCardRewardNode::create(id))
                        : MonthCardBuyNode::create(id);
        // The height is added before placing because a row's position is its lower edge. With a
        // top of 800 and rows of 200 and 300, they stand at 600 and 300, and the content is 500
        // high.
        used += row->getContentSize().height;
        row->setPosition(0, top - used);
        m_scrollView->addChild(row);
    }
    m_scrollView->setContentSize({m_scrollView->getContentSize().width, used});
}

/** Null stands for any card. */
void MonthCardView::refreshData(RefObject* cardId)
{
    // Payments for packs that are no month cards arrive here too and are passed over.
    if (!cardId || std::ranges::find(m_cardIds, textIn(cardId)) != m_cardIds.end())
        generateData();
}

bool MonthCardView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_buildBG, m_BGNode, m_infoList);
}
