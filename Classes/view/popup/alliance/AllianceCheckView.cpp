/*
 * Shows the alliance's present flag above a sideways list of flags, and has the server change it
 * to the one that is picked. A tap in the list goes to select, which keeps the flag's name in
 * m_chosen and its row in m_selected and previews the picture. onChangeClick checks the player's
 * right and sends m_chosen. The alliance's record is written only in saveSuccess, once the server
 * has answered, so leaving the popup earlier changes nothing.
 */
#include "view/popup/alliance/AllianceCheckView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "Net/command/AllianceAdminCommands.h"
#include "controller/AllianceManager.h"
#include "controller/LocalController.h"
#include "controller/SoundController.h"
#include "engine/control/Button.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "model/GlobalData.h"
#include "view/popup/alliance/AllianceFlagPar.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Request.h"
#include "view/shapes/Sheets.h"

namespace
{
constexpr const char* flags[] = {"Blood", "Snow",   "Warhammer", "Tree",  "Cure",
                                 "Death", "Fire",   "Ocean",     "Sun",   "Wolf",
                                 "Angel", "Cattle", "FireWolf",  "Grail", "Knight"};
// Only the first seven names, Blood to Fire, get a row. It must not exceed the length of flags,
// because setData and select use the row as an index without a check.
constexpr size_t offered = 7;
// setFramed finds the frame again by this tag, so it has to differ from the flag's own, which is
// 1.
constexpr int frameTag = 456;

std::string pictureOf(const std::string& flag)
{
    return flag + ".png";
}
} // namespace

// A flag

FlagCell* FlagCell::create(int index, int selected)
{
    return createWith<FlagCell>(&FlagCell::init, index, selected);
}

bool FlagCell::init(int index, int selected)
{
    setData(index, selected);
    return true;
}

// Empties the cell before filling it, so that it can be called again on a cell that already shows
// another flag.
void FlagCell::setData(int index, int selected)
{
    removeAllChildren();
    const float scale = byScreen(0.6f, 1.65f);
    Sprite* flag = CCLoadSprite::createSprite(pictureOf(flags[index]));
    flag->setAnchorPoint({0, 0});
    flag->setScale(scale);
    const Size size = flag->getContentSize();
    NineSprite* frame = CCLoadSprite::createScale9Sprite("rect.png");
    frame->setAnchorPoint({0, 0});
    // The frame is stretched to the flag's scaled size instead of being scaled itself, which keeps
    // its border equally thick on both screens.
    frame->setPreferredSize({size.width * scale, size.height * scale});
    addChild(frame, 1, frameTag);
    addChild(flag, 0, 1);
    setFramed(index == selected);
}

// Needs an earlier setData, which adds the child that is looked up here.
void FlagCell::setFramed(bool framed)
{
    getChildByTag(frameTag)->setVisible(framed);
}

// The choice

AllianceCheckView* AllianceCheckView::create()
{
    return createWith<AllianceCheckView>(&AllianceCheckView::init);
}

AllianceCheckView::~AllianceCheckView() = default;

bool AllianceCheckView::init()
{
    PopupBaseView::init();
    setIsHDPanel(true);
    loadSheets({7, 205});
    setModelLayerOpacity(200);
    loadLayout(this, "AllianceCheckView");
    m_icon->setZOrder(99);
    // The choice starts as the present flag, while m_selected stays -1: no row is framed until the
    // first tap.
    m_chosen = AllianceInfo::own().icon;
    showFlag(AllianceInfo::own().getAllianceIcon());
    for (Node* group : partsOf(m_node))
        group->setVisible(false);
    openFlagList();
    touchesOnStage(this, 2, Swallow::yes);
    return true;
}

void AllianceCheckView::showFlag(const std::string& picture)
{
    m_icon->removeAllChildren();
    m_icon->addChild(AllianceFlagPar::create(picture));
}

void AllianceCheckView::openFlagList()
{
    m_flagList->setVisible(true);
    m_flagList->setContentSize(byScreen(Size{640, 170}, Size{1536, 430}));
    m_btnTxt->setString(localText("115061"));
    m_goldTxt->setString(CC_ITOA(GlobalData::shared()->allianceCosts[2]));
    // Nothing differs from the present flag yet; select enables the button as soon as something
    // does.
    m_btnChange->setEnabled(false);

    // The row builder reads m_selected when it is called, so a row built after a tap gets its
    // frame by the choice of that moment.
    m_list = ListView::in(
        m_flagList, byScreen(Size{142, 170}, Size{372, 430}), [] { return offered; },
        [this](int i) { return m_list->cell<FlagCell>(i, m_selected); });
    m_list->setDirection(ScrollDirection::horizontal);
    m_list->setTouchPriority(1);
    m_list->setTag(123);
    m_list->onTap([this](int index) { select(index); });
    m_list->reloadData();
    CCCommonUtils::setButtonTitle(m_btnCancle, localText("115021"));
}

bool AllianceCheckView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_icon, m_clickNode, m_flagList, m_btnChange, m_btnCancle, m_goldTxt, m_btnTxt, m_goldSpr)
        .asFamily("m_node", m_node)
        .asFamily("m_btnNode", m_btnNode)
        .asFamily("m_nameText", m_nameText)
        .asFamily("m_nodeClick", m_nodeClick);
}

ControlHandler AllianceCheckView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onChangeClick", &AllianceCheckView::onChangeClick)
        .does("onCancleClick", &AllianceCheckView::onCancleClick);
}

// Looking through them

void AllianceCheckView::select(int index)
{
    SoundController::sharedSound()->playEffects("ui_confirm");
    m_chosen = flags[index];
    showFlag(pictureOf(m_chosen));
    m_btnChange->setEnabled(m_chosen != AllianceInfo::own().icon);
    // The old frame goes before the new one comes, and both before m_selected is overwritten. A
    // second tap on the same flag therefore leaves it framed.
    setFramed(m_selected, false);
    setFramed(index, true);
    m_selected = index;
    showWhole(index);
}

void AllianceCheckView::setFramed(int index, bool framed)
{
    // There is no cell for -1, nor for a row out of view; such a row is passed over here.
    if (auto* cell = index < 0 ? nullptr : dynamic_cast<FlagCell*>(m_list->shownCell(index)))
        cell->setFramed(framed);
}

/** Scrolls a flag that an edge cuts off into view. */
void AllianceCheckView::showWhole(int index)
{
    // These are the offsets at which the row touches the left and the right edge of the list. With
    // the smaller sizes, row 4 spans 568 to 710 in a list 640 wide, giving left = -568 and right =
    // -70. At offset 0 its end is cut off, so the list moves to -70, where the row ends exactly at
    // 640.
    const float left = static_cast<float>(byScreen(-142, -372) * index);
    const float right = left + byScreen(498, 1164);
    const float x = m_list->getContentOffset().x;
    if (x > right)
        m_list->setContentOffsetInDuration({right, 0}, 0.3f);
    else if (x < left)
        m_list->setContentOffsetInDuration({left, 0}, 0.3f);
}

bool AllianceCheckView::ccTouchBegan(Touch* /*touch*/, TouchEvent* /*event*/)
{
    return true;
}

void AllianceCheckView::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    if (!isTouchInside(m_clickNode, touch) && !isTouchInside(m_flagList, touch) &&
        !isTouchInside(m_btnChange, touch))
        close();
}

// Choosing one

void AllianceCheckView::close()
{
    closeSelf();
}

void AllianceCheckView::onChangeClick(RefObject* /*sender*/, unsigned /*event*/)
{
    const AllianceInfo& alliance = AllianceInfo::own();
    // The right is checked on the press and not on opening, so that members without it can still
    // look through the flags.
    if (!AllianceManager::getInstance()->checkRight(RankType::changeFlag, alliance.rank))
        CCCommonUtils::flyText(localText("115257"));
    else if (m_chosen == alliance.icon)
        hint("105228");
    else if (!m_chosen.empty())
    {
        auto* command = new ChangeAllianceAttributesCommand();
        command->putParam("icon", m_chosen);
        request(this, command).waitOnScreen().then(&AllianceCheckView::saveSuccess);
    }
}

void AllianceCheckView::onCancleClick(RefObject* /*sender*/, unsigned /*event*/)
{
    close();
}

void AllianceCheckView::saveSuccess(ValueDict* /*params*/)
{
    // The reply is not read: m_chosen has to be still what was sent.
    AllianceInfo::own().icon = m_chosen;
    // Posted after the record is written, so that whoever reads it on this event finds the new
    // flag.
    post(AllianceManager::iconChange);
    close();
}
