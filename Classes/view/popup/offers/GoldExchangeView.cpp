/*
 * Shows the gold store as a scrolling list of pack rows with a banner of offers above it. Setup
 * either asks the server for fresh packs or, if today's are already there, builds the list at
 * once. Both ways meet in refresh, which is also called by the exchangeInfo message: without an
 * object it rebuilds everything from GlobalData, with one it only takes the notice away. The list
 * and the banner are replaced as a whole, never updated row by row.
 */
#include "view/popup/offers/GoldExchangeView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Net/command/OfferCommands.h"
#include "Net/command/RecordCommands.h"
#include "controller/GoldExchangeController.h"
#include "controller/LocalController.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/ValueArray.h"
#include "engine/control/Button.h"
#include "engine/control/ScrollView.h"
#include "engine/director/Director.h"
#include "engine/draw/NineSprite.h"
#include "model/GlobalData.h"
#include "view/popup/offers/GoldExchangeAdvertisingView.h"
#include "view/popup/offers/GoldExchangeItemView.h"
#include "view/popup/offers/PackOffer.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Sheets.h"

#include <algorithm>

namespace
{
// Marks the notice among the children of m_advertisNode, where removeNotice looks for it.
constexpr int noticeTag = 1000;
} // namespace

GoldExchangeView* GoldExchangeView::create()
{
    return createWith<GoldExchangeView>(&GoldExchangeView::init);
}

bool GoldExchangeView::init()
{
    PopupBaseView::init();
    setIsHDPanel(true);
    useSheets(this, {8, 7, 102});
    const Size window = Director::shared()->getWinSize();
    if (Node* root = CCBLoadFile("GoldExchangeView", this, this, true))
        root->setContentSize(window);
    m_bg->setContentSize(window);
    // Has to happen before the list is built, because initList takes the size of the scroll view
    // from this node.
    m_listNode->growBy(0, std::trunc(getExtendHeight()));
    setContentSize(window);
    // Registered before the request is sent: when the packs are out of date, nothing else builds
    // the list, so the message must not be missed.
    observeOnStage(this, GoldExchangeController::exchangeInfo, &GoldExchangeView::refresh);
    setGoldNum();
    if (isGetData())
        getData();
    else
        refresh(nullptr);
    return true;
}

void GoldExchangeView::onEnter()
{
    PopupBaseView::onEnter();
    m_title->setString(localText("101221"));
}

// The packs

/** The packs of the store change with the player's day. */
bool GoldExchangeView::isGetData()
{
    // Only the days are compared, not the times. Packs fetched in the morning still count as fresh
    // in the evening, but those from just before midnight are out of date right after it.
    return CCCommonUtils::timeStampToMD(GlobalData::shared()->goldExchangeRefreshTime) !=
           CCCommonUtils::timeStampToMD(worldTime());
}

void GoldExchangeView::getData()
{
    (new GoldExchangeInfoCommand)->sendAndRelease();
}

void GoldExchangeView::refresh(RefObject* object)
{
    if (object) // a month card has changed
    {
        removeNotice();
        return;
    }
    initList();
    dataRecord();
}

/** What a layout may show above the list until the first purchase; the list takes its room. */
void GoldExchangeView::removeNotice()
{
    // Nothing happens if the notice is already gone, so repeated messages do no harm. The same
    // holds while the list is not built yet, as there is no scroll view to resize.
    Node* notice = m_advertisNode->getChildByTag(noticeTag);
    if (!notice || !m_scrollView)
        return;
    // Read first, since the notice may not outlive its removal below. With a height of 100 the
    // list's node becomes 100 taller and moves up by 100, and the scroll view then takes over the
    // new size and shows its top again.
    const float height = notice->getContentSize().height;
    m_listNode->growBy(0, height);
    m_listNode->moveBy(0, height);
    m_scrollView->setViewSize(m_listNode->getContentSize());
    showFromTop(m_scrollView, m_scrollView->getContentSize().height);
    notice->removeFromParent();
}

void GoldExchangeView::dataRecord()
{
    constexpr int goldStore = 2;
    constexpr int opened = 1;
    ValueArray* param = ValueArray::create();
    param->add(BoxedInt::create(opened));
    (new DataRecordCommand(goldStore, param))->sendAndRelease();
}

bool GoldExchangeView::sortExchangeItem(const GoldExchangeItem& a, const GoldExchangeItem& b)
{
    // Prices are kept as text and must be compared as numbers: as text "10.99" would come before
    // "9.99".
    return static_cast<float>(realOf(a.dollar)) < static_cast<float>(realOf(b.dollar));
}

std::vector<GoldExchangeItem> GoldExchangeView::packsOnSale()
{
    std::vector<GoldExchangeItem> packs;
    // The packs are copied, so sorting them leaves the shared data as it is. Other types and packs
    // marked "hide" do not get a row.
    for (const auto& [id, pack] : GlobalData::shared()->goldExchangeItems)
        if (pack.type == "1" && pack.popup_image != "hide")
            packs.push_back(pack);
    // Stable, so packs of equal price keep the order they have in the shared data.
    std::ranges::stable_sort(packs, sortExchangeItem);

    const std::string& store = GlobalData::shared()->publishChannel;
    // Added after sorting so that it stays at the end. It carries nothing but its id, by which the
    // row can recognize it.
    if (store == "mycard" || store == "gash") // they also sell without a pack
        packs.emplace_back().id = storesOwnPack;
    return packs;
}

void GoldExchangeView::initList()
{
    // This can run more than once while the store is open. Without removing the old list and
    // banner first, the new ones would lie on top of them.
    if (m_scrollView)
        m_scrollView->removeFromParent();
    if (m_offers)
        m_offers->removeFromParent();
    m_scrollView = ScrollView::create(m_listNode->getContentSize());
    m_scrollView->setTouchPriority(1);
    m_scrollView->setDirection(ScrollDirection::vertical);

    Node* rows = Node::create();
    m_scrollView->addChild(rows);
    // The rows are laid out downwards from here and then lifted as a group. Starting at -180 with
    // two rows of 150, they stand at -180 and -330 and y ends at -480; raising the group by 480
    // puts them at 300 and 150, inside a content height of 480.
    int y = isHD() && CCCommonUtils::getIsHDViewPort() ? -230 : -180;
    // The packs are copies that live only as long as this loop, so a row can use the pointer while
    // it is created but must not keep it.
    for (GoldExchangeItem& pack : packsOnSale())
    {
        GoldExchangeItemView* row = GoldExchangeItemView::create(&pack);
        row->setPosition(10, static_cast<float>(y));
        y = static_cast<int>(static_cast<float>(y) - row->getContentSize().height);
        rows->addChild(row);
    }
    rows->setPositionY(static_cast<float>(-y));

    m_offers = GoldExchangeAdvertisingView::create();
    m_offers->setPositionX(-320);
    m_advertisNode->addChild(m_offers);
    if (isHD())
        m_advertisNode->setScale(2.15f);
    // The content height is the distance covered by the rows, including the space left above the
    // first one.
    showFromTop(m_scrollView, static_cast<float>(-y));
    m_listNode->addChild(m_scrollView);
}

void GoldExchangeView::setGoldNum()
{
    m_goldText->setString(CC_ITOA(player().gold));
    m_goldText->setVisible(false);
}

void GoldExchangeView::onCloseClick(RefObject* /*sender*/, unsigned /*event*/)
{
    closeSelf();
}

// Bindings

bool GoldExchangeView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_closeBtn, m_title, m_goldText, m_listNode, m_BGNode, m_advertisNode, m_topNode, m_bg);
}

ControlHandler GoldExchangeView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onCloseClick", &GoldExchangeView::onCloseClick);
}
