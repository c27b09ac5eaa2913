/*
 * Lets the player leaf through standard portraits, switch to one with a brush or gold, or go on to
 * a picture of his own. The pages follow m_names, and m_page, set by setButtonState, tells which
 * portrait the button acts on. The panel moves the table itself: a drag shifts it, and the release
 * settles it on a page and refreshes the button. An offset of the table is margin() plus a
 * position, with page p at -p * pageWidth(). A tick counts down the pause before the next upload.
 */
#include "view/popup/lord/ChangePicPopupView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "Net/command/ProfileCommands.h"
#include "controller/FunBuildController.h"
#include "controller/LocalController.h"
#include "controller/ToolController.h"
#include "controller/UploadImageController.h"
#include "controller/WorldController.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/Log.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "engine/draw/Sprite.h"
#include "engine/input/Touch.h"
#include "model/GlobalData.h"
#include "model/ItemId.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/lord/GeneralCustomPicView.h"
#include "view/shapes/Leafing.h"
#include "view/shapes/OnStage.h"

namespace
{
// No drag can start at this value: positions relative to the margin are held to 600 at most.
constexpr int noDrag = 1000;

int brushPrice()
{
    return CCCommonUtils::getGoldBuyItem(std::to_string(ItemId::portraitBrush));
}

bool hasBrush()
{
    return toolOf(ItemId::portraitBrush).getCNT() > 0;
}

/** Until when no picture may be uploaded, in milliseconds. */
double uploadPauseEnd()
{
    // Two separate pauses can run at once, and the later end counts.
    return std::max(player().nextPicChangeTime, player().picBanTime);
}

double now()
{
    return WorldController::getInstance()->getTime();
}

void loadBusts(bool load)
{
    for (const int sheet : {1, 2, 3})
        CCLoadSprite::doResourceByGeneralIndex(sheet, load);
}
} // namespace

ChangePicPopupView* ChangePicPopupView::create()
{
    return createWith<ChangePicPopupView>(&ChangePicPopupView::init);
}

bool ChangePicPopupView::haveUpload()
{
    // The lower bound is outside and the upper one inside: 2000000 gives false, 2000001 and
    // 3000000 give true. While this holds, onSetUserPicClick opens no upload.
    return player().picVer > 2000000 && player().picVer <= 3000000;
}

int ChangePicPopupView::pageWidth() const
{
    return byScreen(520, 1040);
}

int ChangePicPopupView::margin() const
{
    // Centres a page in the width: (640 - 520) / 2 = 60, or (1536 - 1040) / 2 = 248.
    return (byScreen(640, 1536) - pageWidth()) / 2;
}

bool ChangePicPopupView::init()
{
    PopupBaseView::init();
    setIsHDPanel(true);
    CCLoadSprite::doResourceByCommonIndex(305, true);
    loadLayout(this, "GeneralPicCCB", Director::shared()->getWinSize());
    m_setUserPicBtn->setVisible(UploadImageController::shared()->getUploadImageFlag() > 0);
    // The names must be there before the table asks how many cells it has.
    generateData();
    m_timeLb->setString("");

    m_tableView = TableView::create(this, m_scrollContainer->getContentSize());
    m_tableView->setDirection(ScrollDirection::horizontal);
    m_tableView->setVerticalFillOrder(TableFillOrder::topDown);
    m_tableView->setTouchPriority(3);
    m_tableView->setDelegate(this);
    m_scrollContainer->addChild(m_tableView);
    m_tableView->setTouchEnabled(false);

    m_scrollContainer->setVisible(false);
    // The cells that refreshView has the table build draw from these sheets, so they are loaded
    // before it.
    loadBusts(true);
    m_scrollContainer->setVisible(true);
    refreshView();
    setCleanFunction(
        []
        {
            loadBusts(false);
            CCLoadSprite::doResourceByCommonIndex(305, false);
        });
    touchesOnStage(this, 1, Swallow::no);
    observeOnStage(this, "MSG_UPLOADIMAGE_BACK", &ChangePicPopupView::onGetPicBack);
    observeOnStage(this, "msg_change_player_pic", &ChangePicPopupView::onPicChanged);
    return true;
}

void ChangePicPopupView::generateData()
{
    m_names = {"g026", "g012"};
}

void ChangePicPopupView::refreshView()
{
    m_tableView->reloadData();
    // Opens at the stored portrait: page 1 gives 60 - 520 = -460, which setButtonState turns back
    // into page 1. A portrait that isn't in m_names leaves the offset as reloadData left it.
    const auto current = std::ranges::find(m_names, player().pic);
    if (current != m_names.end())
    {
        const int page = static_cast<int>(current - m_names.begin());
        m_tableView->setContentOffset({static_cast<float>(margin() - page * pageWidth()), 0});
    }
    setButtonState(static_cast<int>(m_tableView->getContentOffset().x));
}

/** What the page at that offset offers. */
void ChangePicPopupView::setButtonState(int offset)
{
    // Hidden first, so that a page beyond the names, or the portrait now in use, offers nothing.
    m_resetPicBtn->setVisible(false);
    m_btnText->setVisible(false);
    m_goldNum->setVisible(false);
    m_goldIcon->setVisible(false);
    // Takes an offset with or without the margin, since the margin is less than a page: -460 gives
    // 520 / 520 = 1, and -520 gives 580 / 520, also 1.
    const int page = std::abs(offset - margin()) / pageWidth();
    if (page >= std::ssize(m_names))
        return;
    m_page = page;
    const bool isStored = m_names[page] == player().pic;
    if (!isStored || player().isUseCustomPic())
    {
        // No gold is due for going back from an own picture to the stored portrait, nor with a
        // brush at hand. Otherwise the button's own title is emptied and m_btnText takes its place
        // next to the price.
        const bool isPaid = isStored || hasBrush();
        m_resetPicBtn->setVisible(true);
        CCCommonUtils::setButtonTitle(m_resetPicBtn, isPaid ? localText("104249") : "");
        m_btnText->setVisible(!isPaid);
        m_goldNum->setVisible(!isPaid);
        m_goldIcon->setVisible(!isPaid);
        m_btnText->setString(localText("104249"));
        m_goldNum->setString(CC_ITOA(brushPrice()));
    }
    // Pages 0 and 1 put the mark at -45 and -15, or at -237 and -173 by the second formula.
    m_pageFlag->setPositionX(static_cast<float>(byScreen(page * 30 - 45, page * 64 - 237)));
}

bool ChangePicPopupView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_scrollContainer, m_resetPicBtn, m_setUserPicBtn, m_btnText, m_goldNum, m_goldIcon,
                 m_timeLb, m_pageFlag, m_bgColor);
}

ControlHandler ChangePicPopupView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onResetPicClick", &ChangePicPopupView::onResetPicClick)
        .does("onSetUserPicClick", &ChangePicPopupView::onSetUserPicClick);
}

void ChangePicPopupView::onEnter()
{
    PopupBaseView::onEnter();
    showUploadTitle();
    // The button stays grey during the pause, until onGameTick turns it blue again.
    if (uploadPauseEnd() > now())
    {
        CCCommonUtils::setButtonSprite(m_setUserPicBtn, "Btn_grey.png");
        schedule(&ChangePicPopupView::onGameTick, 1);
    }
}

void ChangePicPopupView::onExit()
{
    unschedule(&ChangePicPopupView::onGameTick);
    GlobalData::shared()->uploadingPicture = false;
    PopupBaseView::onExit();
}

void ChangePicPopupView::close()
{
    // closeSelf may drop the last reference to the panel, and post still has to run after it.
    KeepAlive keepMe(this);
    closeSelf();
    post(removed);
}

// A standard portrait

void ChangePicPopupView::onResetPicClick(RefObject* /*sender*/, unsigned /*event*/)
{
    // Going back to the stored portrait is free and leaves the panel open; onPicChanged then
    // refreshes the button. For a new portrait a brush goes before gold, and gold is spent after a
    // question.
    if (player().isUseCustomPic() && m_names[m_page] == player().pic)
    {
        changePic();
    }
    else if (hasBrush())
    {
        ToolController::getInstance()->useItemChnagePic(ItemId::portraitBrush, m_names[m_page]);
        close();
    }
    else
    {
        const int price = brushPrice();
        YesNoDialog::show(localText("105225", {CC_ITOA(price)}),
                          VoidCallback::create(this, &ChangePicPopupView::onOKCostGold));
    }
}

void ChangePicPopupView::onOKCostGold()
{
    // The price is looked up anew. Without enough gold nothing is sent and the panel stays open.
    if (!hasGold(brushPrice()))
        return;
    changePic();
    close();
}

// Sends the portrait of m_page as it is at the time of the call. The command's reference is given
// up on sending, so it isn't kept here.
void ChangePicPopupView::changePic()
{
    (new ChangePicCommand(m_names[m_page]))->sendAndRelease();
}

// The player's own picture

void ChangePicPopupView::onSetUserPicClick(RefObject* /*sender*/, unsigned /*event*/)
{
    // The first refusal that fits is the one shown: an upload already there, the level of the main
    // city building, then the two pauses, each with its own message.
    const int neededLevel = GlobalData::shared()->generalConfig.customPicSwitch;
    if (haveUpload())
        YesNoDialog::showYesDialog(localText("4100007"));
    else if (FunBuildController::getInstance()->getMainCityLv() < neededLevel)
        hint("105776", {std::to_string(neededLevel)});
    else if (player().nextPicChangeTime > now())
        hint("105769");
    else if (player().picBanTime > now())
        hint("105770");
    else
        openPopup(GeneralCustomPicView::create());
}

void ChangePicPopupView::showUploadTitle()
{
    const bool isWaiting = GlobalData::shared()->pictureUploadSwitch == 0 && haveUpload();
    CCCommonUtils::setButtonTitle(m_setUserPicBtn, localText(isWaiting ? "4100006" : "4100000"));
}

/** Who has his portrait back needs no brush for it. */
void ChangePicPopupView::onPicChanged(RefObject* /*unused*/)
{
    setButtonState(static_cast<int>(m_tableView->getContentOffset().x));
}

void ChangePicPopupView::onGetPicBack(RefObject* /*unused*/)
{
    setButtonState(static_cast<int>(m_tableView->getContentOffset().x));
    showUploadTitle();
    // A pause can have begun since onEnter looked for one, so the tick is started here too.
    if (GlobalData::shared()->pictureUploadSwitch != 0 && player().nextPicChangeTime > now())
        schedule(&ChangePicPopupView::onGameTick, 1);
}

void ChangePicPopupView::onGameTick(float /*seconds*/)
{
    const double left = uploadPauseEnd() - now();
    // The times are in milliseconds: 61500 left shows 61 seconds. With a second or less to go the
    // pause is treated as over, and the tick stops itself.
    if (left > 1000)
    {
        m_timeLb->setString(CC_SECTOA(static_cast<int>(integerOf(left / 1000))));
        return;
    }
    CCCommonUtils::setButtonSprite(m_setUserPicBtn, "but_blue.png");
    m_timeLb->setString("");
    unschedule(&ChangePicPopupView::onGameTick);
}

// Paging: the table itself takes no touches

bool ChangePicPopupView::ccTouchBegan(Touch* /*touch*/, TouchEvent* /*event*/)
{
    // Makes ccTouchMoved take the table's offset afresh for this drag.
    m_dragStart = noDrag;
    return true;
}

void ChangePicPopupView::ccTouchMoved(Touch* touch, TouchEvent* /*event*/)
{
    if (!isTouchInside(m_scrollContainer, touch))
        return;
    // Measured from where the touch began and not from the last move, so it is added to a fixed
    // m_dragStart. The table stays still up to 10, so that a slightly shaky tap doesn't shift it.
    const int moved = static_cast<int>(touch->getLocation().x - touch->getStartLocation().x);
    if (std::abs(moved) <= 10)
        return;
    if (m_dragStart == noDrag)
        m_dragStart = static_cast<int>(m_tableView->getContentOffset().x) - margin();
    const int most = byScreen(300, 600);
    // The table can be pulled somewhat past its first and last page. From position 0 a drag of 400
    // stops at 300 where most is 300, which with a margin of 60 is offset 360.
    const int position = std::max(std::min(m_dragStart + moved, most), lastPage() - 300);
    m_tableView->setContentOffset({static_cast<float>(margin() + position), 0});
}

void ChangePicPopupView::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    if (!isTouchInside(m_scrollContainer, touch) && !isTouchInside(m_setUserPicBtn, touch))
    {
        // The panel may be gone after close(), so the method ends here without touching a member.
        close();
        return;
    }
    const int page = restingPage(m_tableView->getContentOffset().x, touch, pageWidth(), byScreen(20, 40));
    // Holds the goal between the last page and the first, which is at 0.
    const int target = std::max(std::min(page, 0), lastPage());
    // The move is animated, so getContentOffset() isn't at the goal yet; setButtonState therefore
    // gets the target itself.
    m_tableView->setContentOffset({static_cast<float>(margin() + target), 0}, true);
    setButtonState(target);
}

// The table

int ChangePicPopupView::numberOfCellsInTableView(TableView* /*table*/)
{
    return static_cast<int>(m_names.size());
}

Size ChangePicPopupView::cellSizeForTable(TableView* /*table*/)
{
    return {static_cast<float>(pageWidth()), byScreen(500.f, 875.f)};
}

Size ChangePicPopupView::tableCellSizeForIndex(TableView* table, int index)
{
    return index < std::ssize(m_names) ? cellSizeForTable(table) : Size();
}

TableViewCell* ChangePicPopupView::tableCellAtIndex(TableView* table, int index)
{
    // Past the last name there is no cell, and tableCellSizeForIndex gives it an empty size.
    if (index >= std::ssize(m_names))
        return nullptr;
    // A cell the table gives back is filled anew; if there is none to reuse, the cast yields null
    // and a new one is made.
    auto* cell = dynamic_cast<GeneralPicCell*>(table->dequeueCell());
    if (!cell)
        return GeneralPicCell::create(m_names[index]);
    cell->setData(m_names[index]);
    return cell;
}

void ChangePicPopupView::scrollViewDidScroll(ScrollView* view)
{
    LOG_INFO("%f", view->getContentOffset().x);
}

// A portrait

GeneralPicCell* GeneralPicCell::create(const std::string& name)
{
    return createWith<GeneralPicCell>(&GeneralPicCell::init, name);
}

bool GeneralPicCell::init(const std::string& name)
{
    setCleanFunction([] { loadBusts(false); });
    CCBLoadFile("GeneralPicCell", this, this);
    setData(name);
    return true;
}

void GeneralPicCell::setData(const std::string& name)
{
    // The old portrait has to go first, as cells are reused. The name leads to the picture: g026
    // gives g026_bust.png.
    m_picNode->removeAllChildren();
    m_picNode->setScale(0.7f);
    m_picNode->addChild(CCLoadSprite::createSprite(name + "_bust.png"));
}

bool GeneralPicCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_picNode);
}
