/*
 * Shows four prayers in two rows, a line about the free ones, and the reward of each prayer.
 * getData sends a request, and the notices of new data lead to refresh, which fills the list and
 * restarts the line. The result of a prayer arrives at refreashData, which stores its three
 * numbers in members; the animation methods read them from there, so they must not run earlier.
 * How the prayers stand is kept in GlobalData and shared with the cells.
 */
#include "view/popup/city/SacrificePopUpView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/FBUtilies.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/CCLabelQJBMFont.h"
#include "Net/LogInData.h"
#include "Net/command/SacrificeCommands.h"
#include "controller/ActivityController.h"
#include "controller/LocalController.h"
#include "controller/RewardController.h"
#include "engine/action/CallActions.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/Easings.h"
#include "engine/action/InstantActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/ValueArray.h"
#include "engine/director/Director.h"
#include "engine/text/BitmapLabel.h"
#include "model/GlobalData.h"
#include "model/ServerDay.h"
#include "view/guiExt/DropSacrificeAnim.h"
#include "view/popup/city/SacrificeOneCell.h"
#include "view/popup/dialogs/TipsGuideView.h"
#include "view/popup/dialogs/TipsView.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Particles.h"
#include "view/shapes/Request.h"
#include "view/shapes/Sheets.h"

namespace
{
constexpr int centred = 1;

// Used both for the list and for the test in refresh whether it has to scroll, so the two can't
// disagree.
Size rowSize()
{
    return byScreen(Size(618, 245), Size(1496, 450));
}

SacrificeInfo& well()
{
    return GlobalData::shared()->sacrificeInfo;
}

std::string leftText()
{
    return localText("102324") + ":" + CC_CMDITOA(well().getLeftFreeCount());
}
} // namespace

SacrificePopUpView* SacrificePopUpView::create()
{
    return createWith<SacrificePopUpView>(&SacrificePopUpView::init);
}

bool SacrificePopUpView::init()
{
    PopupBaseView::init();
    setIsHDPanel(true);
    useSheets(this, {8, 7, 6, 11});
    loadSheets({1000});
    loadLayout(this, "SacrificeCCB");
    setTitleName("");
    if (isHD())
        setContentSize(Director::shared()->getWinSize());
    // Both functions read the members when they are called. m_rowCount is still 0 here, so no row
    // is asked for before m_tableView has been assigned.
    m_tableView = ListView::in(
        m_infoList, rowSize(), [this] { return m_rowCount; },
        [this](int row) { return m_tableView->cell<SacrificeCell>(row); });
    m_tableView->setTouchPriority(1);
    // Stays hidden until flyAmount shows the first reward.
    m_getNumText->setVisible(false);
    for (const char* notice : {SacrificeGetCommand::key, LogInData::renewed})
        observeOnStage(this, notice, &SacrificePopUpView::refresh);
    observeOnStage(this, newDay, &SacrificePopUpView::getData);
    observeOnStage(this, SacrificeBuyCommand::key, &SacrificePopUpView::refreashData, Missed::forget);
    // Comes last, when the observers that wait for the answer are in place.
    getData();
    return true;
}

bool SacrificePopUpView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_infoList, m_desText, m_getNumText, m_getNumNode, m_dropNode, m_hintNode,
                 m_middleRewardNode, m_totalNode, m_battlePicNode, m_leftNode1, m_leftNode2, m_rightNode1,
                 m_rightNode2, m_middleNode);
}

ControlHandler SacrificePopUpView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onTipBtnClick", &SacrificePopUpView::onTipBtnClick);
}

void SacrificePopUpView::onExit()
{
    // The fading line calls back into this view and starts itself again, so it is stopped before
    // the view leaves the stage.
    m_desText->stopAllActions();
    PopupBaseView::onExit();
}

void SacrificePopUpView::getData(RefObject* /*unused*/)
{
    request(this, new SacrificeGetCommand).waitOnScreen().send();
}

void SacrificePopUpView::refresh(RefObject* /*unused*/)
{
    // The flag goes down with the first tip, so later refreshes of the same view don't open it
    // again.
    if (m_showFirstTip && well().isFirstFree == 1)
    {
        const float y = Director::shared()->getWinSize().height - 700;
        openPopup(TipsGuideView::create(localText("102330"), y, centred));
        m_showFirstTip = false;
    }
    // Read before the count changes: it tells whether the list had rows already.
    const bool isFilled = m_rowCount > 0;
    m_rowCount = 2;
    // Two rows need 2 * 245 = 490, or 2 * 450 = 900 with the larger size. A list 480 high scrolls
    // the first, one 490 high does not.
    const bool scrolls =
        m_infoList->getContentSize().height < static_cast<float>(m_rowCount) * rowSize().height;
    m_tableView->setTouchEnabled(scrolls);
    // A refresh after a prayer keeps the player's place in the list. The first filling, or a list
    // that doesn't scroll, has no place to keep.
    if (isFilled && scrolls)
        m_tableView->reloadAtSameOffset();
    else
        m_tableView->reloadData();
    showTip();
}

void SacrificePopUpView::onTipBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    openPopup(TipsView::create(localText("102327"), centred));
}

// The line that tells of the free prayers. When none is left for today, it takes turns with the one that says
// so.

void SacrificePopUpView::showTip()
{
    const int left = well().getLeftFreeCount();
    // An earlier cycle may have been stopped in the middle of a fade, so the full opacity is
    // restored along with it.
    m_desText->stopAllActions();
    m_desText->setOpacity(255);
    m_desText->setAnchorPoint({0.5f, 0.5f});
    if (well().canPray())
    {
        m_desText->setString(left >= 1 ? leftText() : "");
        return;
    }
    m_desText->setFontSize(byScreen(22, 45));
    m_desText->setString(localText("102325"));
    // Only with a count above 0 is there a second text to alternate with; otherwise the line
    // stands still.
    if (left > 0)
        fadeTip();
}

// One turn takes 0.5 + 5 + 0.5 = 6 seconds. showNextTip then changes the text while it is
// invisible and calls this again, until stopAllActions or an empty text breaks the circle.
void SacrificePopUpView::fadeTip()
{
    m_desText->runAction(Sequence::create(FadeIn::create(0.5f), DelayTime::create(5), FadeOut::create(0.5f),
                                          VoidCallback::create(this, &SacrificePopUpView::showNextTip)));
}

void SacrificePopUpView::showNextTip()
{
    const std::string exhausted = localText("102325");
    // The text on display tells whose turn it is, so no extra flag is needed. The count is read
    // anew each time, as it may have dropped since the last turn.
    const std::string next = m_desText->getString() != exhausted ? exhausted
                             : well().getLeftFreeCount() > 0     ? leftText()
                                                                 : "";
    if (next.empty())
        return;
    m_desText->setString(next);
    fadeTip();
}

// The reward of a prayer

void SacrificePopUpView::refreashData(RefObject* object)
{
    const ValueDict* gain = CCCommonUtils::castDict(object);
    // These three come first, because the methods below take no arguments and read the members
    // instead.
    m_num = gain->getInt("num");
    m_hint = gain->getInt("hint");
    m_resource = gain->getInt("resource");
    addRewardPoolAnim();
    flyAmount();
    showMultiplier();
    // Builds the rows and the line from the shared info as it stands after the prayer.
    refresh(nullptr);
    shareLuck();
}

void SacrificePopUpView::addRewardPoolAnim()
{
    m_middleRewardNode->removeAllChildren();
    addDropAnim();
}

void SacrificePopUpView::addDropAnim()
{
    m_dropNode->removeAllChildren();
    m_dropNode->addChild(DropSacrificeAnim::create(m_resource, m_hint));
    // Silver alone also gets a written notice, with the whole gain: 200 times 5 gives 1000. The
    // flying number shows the 200 without the multiplier.
    if (m_resource == RewardController::silver)
        CCCommonUtils::flyHintWithDefault("", "", localText("102364", {CC_CMDITOA(m_num * m_hint)}), 3);
}

void SacrificePopUpView::flyAmount()
{
    // A reward may follow while the last number is still moving. Its actions are stopped, or their
    // end would hide the new number, and visibility, scale and opacity are set back to the start.
    m_getNumText->stopAllActions();
    m_getNumText->setVisible(true);
    m_getNumText->setScale(byScreen(0.1f, 0.2f));
    m_getNumText->setString(CC_CMDITOA(m_num));
    m_getNumText->setOpacity(255);
    // Grows for 0.2 seconds and stays for 0.65, so GetNumAnimEnd runs after 0.85 seconds.
    m_getNumText->runAction(Sequence::create(EaseSineIn::create(ScaleTo::create(0.2f, byScreen(1.2f, 2.4f))),
                                             DelayTime::create(0.65f),
                                             VoidCallback::create(this, &SacrificePopUpView::GetNumAnimEnd)));
    m_getNumNode->removeAllChildren();
    addParticles(m_getNumNode,
                 {"WishPoolReward_6", "WishPoolReward_7", "WishPoolReward_8", "WishPoolReward_9"});
}

void SacrificePopUpView::showMultiplier()
{
    m_hintNode->removeAllChildren();
    // Cleared together with the node's children, so that GetNumAnimEnd doesn't fade a label that
    // is no longer shown.
    m_hintLabel = nullptr;
    if (m_hint <= 1)
        return;
    // 5 and 10 have their own text; any other number above 1 is shown as X2.
    m_hintLabel = CCLabelQJBMFont::create(m_hint == 5    ? "X5"
                                          : m_hint == 10 ? "X10"
                                                         : "X2",
                                          "pve_fnt_boss.fnt");
    if (m_hintLabel)
        m_hintNode->addChild(m_hintLabel);
}

void SacrificePopUpView::GetNumAnimEnd()
{
    // Leaves the label transparent and hidden, which flyAmount undoes for the next prayer.
    m_getNumText->runAction(Sequence::create(FadeOut::create(0.2f), Hide::create()));
    if (m_hintLabel)
        m_hintLabel->runAction(FadeOut::create(0.1f));
}

void SacrificePopUpView::shareLuck() const
{
    // Multipliers from 5 on are shared, and only with a Facebook login. 10 has its own post; the
    // others use the one for five, with the real number as its argument.
    if (m_hint <= 4 || !FBUtilies::fbIsLogin())
        return;
    ValueArray* args = ValueArray::create();
    args->add(BoxedText::create(std::to_string(m_hint)));
    ActivityController::getInstance()->facebookPostMethod(m_hint == 10 ? "wishing_ten" : "wishing_five",
                                                          args);
}

// A row

SacrificeCell* SacrificeCell::create(int row)
{
    return createWith<SacrificeCell>(static_cast<bool (SacrificeCell::*)(int)>(&SacrificeCell::init), row);
}

bool SacrificeCell::init(int row)
{
    // The prayers hang on a node of their own, so setData can remove them all without touching
    // anything else in the cell.
    m_node = Node::create();
    addChild(m_node);
    setData(row);
    return true;
}

void SacrificeCell::setData(int row)
{
    constexpr int kinds[][2] = {{0, 3}, {2, 1}}; // wood and food, iron and stone
    constexpr int leftTag = 99;
    m_node->removeAllChildren();
    // Tested after the removal, so a row outside the table ends up empty instead of keeping its
    // old prayers.
    if (row < 0 || row >= static_cast<int>(std::size(kinds)))
        return;
    // Fits the width of a prayer: 10 + 294 = 304 leaves a gap of 10 before 314, and 314 + 294 =
    // 608 leaves 10 at the end of a row of 618. A change of one size calls for the others.
    const float places[] = {10, byScreen(314.f, 748.f)};
    for (int i = 0; i < 2; ++i)
    {
        // New cells are made on every call, so each one reads the current amounts and locks.
        Node* prayer = SacrificeOneCell::create(kinds[row][i]);
        prayer->setPositionX(places[i]);
        m_node->addChild(prayer, 0, leftTag + i);
    }
}
