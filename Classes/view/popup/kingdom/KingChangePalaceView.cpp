/*
 * Lets the king leaf through the looks of the palace, one to a page, and choose another. The list
 * does not scroll by itself: the touch methods move its offset, and on release it comes to rest on
 * a whole page. setButtonState turns that offset into the selected look and allows the button only
 * for a look not yet in use. A confirmed change becomes the current look and is announced to the
 * kingdom panel.
 */
#include "view/popup/kingdom/KingChangePalaceView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/TouchInside.h"
#include "Net/command/KingdomCommands.h"
#include "controller/DynamicResourceController.h"
#include "controller/LocalController.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "engine/input/Touch.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/kingdom/KingdomOffices.h"
#include "view/popup/kingdom/ManagerKingdomView.h"
#include "view/shapes/Leafing.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Request.h"
#include "view/shapes/Sheets.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <cstdlib>

namespace
{
// The position here is the page number, and the text goes both into the picture names and into the
// command.
constexpr std::array looks = {"301", "302", "303", "304", "309"};
constexpr int lookCount = static_cast<int>(looks.size());
// Marks a drag that has not begun. It cannot be mistaken for a real offset, because ccTouchMoved
// keeps those at 300 or below.
constexpr int noOrigin = 1000;

int pageWidth()
{
    return byScreen(640, 1536);
}

/** Of the last page. */
int lastOffset()
{
    // Offsets go negative towards later pages: with five looks 640 wide, 640 - 3200 = -2560.
    return pageWidth() - pageWidth() * lookCount;
}

// Loading and releasing run through the same names, so that each pack taken is also given back.
void usePacks(bool release)
{
    for (const char* pack : {"Common_301", "Common_303", "Common_304", "Common_309"})
        DynamicResourceController::getInstance()->loadNameTypeResource(pack, release);
}

/** From the middle of the palace. */
Point placeOfTower(const std::string& look)
{
    if (look == "303")
        return {3, 128.6f};
    if (look == "304")
        return {0, 223};
    return {-3.5f, 148.6f};
}
} // namespace

// A look

PalaceIconCell* PalaceIconCell::create(const std::string& look)
{
    return createWith<PalaceIconCell>(&PalaceIconCell::init, look);
}

bool PalaceIconCell::init(const std::string& look)
{
    releaseSheetsWith(this, {100});
    setData(look);
    return true;
}

void PalaceIconCell::setData(const std::string& look)
{
    // Without this, a cell that is given another look would pile the new pictures on the old ones.
    removeAllChildren();
    Node* middle = Node::create();
    middle->setPosition(byScreen(320, 768), byScreen(190, 390));
    if (isHD())
        middle->setScale(1.8f);
    addChild(middle);
    Sprite* tower = CCLoadSprite::createSprite(CCCommonUtils::format("throne_tower_%s.png", look.c_str()));
    tower->setPosition(placeOfTower(look));
    // Added before the palace, so that the palace is drawn over it.
    middle->addChild(tower);
    middle->addChild(CCLoadSprite::createSprite(CCCommonUtils::format("throne_%s.png", look.c_str())));
}

// The choice

KingChangePalaceView* KingChangePalaceView::create(const std::string& look)
{
    return createWith<KingChangePalaceView>(&KingChangePalaceView::init, look);
}

bool KingChangePalaceView::init(const std::string& look)
{
    m_look = look;
    PopupBaseView::init();
    setIsHDPanel(true);
    usePalaceSheets();
    fitWindow(CCBLoadFile("KingChangePalaceView", this, this));
    setTitleName(localText("110112"));

    m_table = ListView::in(
        m_scrollContainer, {static_cast<float>(pageWidth()), byScreen(580.f, 1392.f)},
        [] { return looks.size(); }, [this](int i) { return m_table->cell<PalaceIconCell>(looks[i]); });
    m_table->setDirection(ScrollDirection::horizontal);
    m_table->setTouchPriority(3);
    m_table->setTouchEnabled(false); // it turns whole pages, by hand
    CCCommonUtils::setButtonTitle(m_resetPicBtn, localText("110113"));
    refreshView();
    touchesOnStage(this, 1, Swallow::no);
    return true;
}

void KingChangePalaceView::usePalaceSheets()
{
    loadSheets({100, 302});
    releaseSheetsWith(this, {302});
    usePacks(false);
    Node* keeper = Node::create(); // it ends with the panel
    keeper->setCleanFunction([] { usePacks(true); });
    addChild(keeper);
}

void KingChangePalaceView::fitWindow(const Node* root)
{
    constexpr float usualHeight = 852;
    const Size window = Director::shared()->getWinSize();
    if (isHD())
        return setContentSize(window);
    if (!root)
        return;
    setContentSize(root->getContentSize());
    const float growth = stretchBG(m_viewBg);
    m_leftBg->setScaleY(window.height / usualHeight);
    m_rightBg->setScaleY(window.height / usualHeight);
    // The container moves down by half the growth and gets higher by all of it, while the bottom
    // node goes down the full way. A growth of 101 gives -50, 101 and -101.
    m_scrollContainer->moveBy(0, -std::trunc(growth / 2));
    m_scrollContainer->growBy(0, growth);
    m_bottomNode->moveBy(0, -growth);
}

bool KingChangePalaceView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_viewBg, m_leftBg, m_rightBg, m_scrollContainer, m_bottomNode, m_resetPicBtn, m_picCover);
}

ControlHandler KingChangePalaceView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onResetPicClick", &KingChangePalaceView::onResetPicClick);
}

void KingChangePalaceView::refreshView()
{
    m_table->reloadData();
    const auto found = std::ranges::find(looks, m_look);
    // The look "303" is page 2 counted from 0, so at a width of 640 the offset is -1280. A look
    // that is not in the list sets no offset.
    if (found != looks.end())
        m_table->setContentOffset({static_cast<float>(-pageWidth() * (found - looks.begin())), 0});
    setButtonState(static_cast<int>(m_table->getContentOffset().x));
}

void KingChangePalaceView::setButtonState(int offsetX)
{
    // An offset of -1280 at a width of 640 gives page 2. A page beyond the last leaves m_selected
    // as it was and turns the button off.
    const int index = std::abs(offsetX) / pageWidth();
    if (index < lookCount)
        m_selected = index;
    m_resetPicBtn->setEnabled(index < lookCount && looks[index] != m_look);
}

// Leafing

bool KingChangePalaceView::ccTouchBegan(Touch* /*touch*/, TouchEvent* /*event*/)
{
    m_dragOrigin = noOrigin;
    return true;
}

void KingChangePalaceView::ccTouchMoved(Touch* touch, TouchEvent* /*event*/)
{
    constexpr int slack = 300; // beyond the first and the last page
    if (!isTouchInside(m_scrollContainer, touch))
        return;
    // Measured from where the touch began, not from the last step, so it is added to the offset
    // the drag started from.
    const int moved = static_cast<int>(touch->getLocation().x - touch->getStartLocation().x);
    // A shift of up to 10 units still counts as a tap and leaves the page where it is.
    if (std::abs(moved) <= 10)
        return;
    // Taken once per drag. Reading the offset at each move would add the whole distance again and
    // again.
    if (m_dragOrigin == noOrigin)
        m_dragOrigin = static_cast<int>(m_table->getContentOffset().x);
    // With five pages of 640 the offset stays between -2860 and 300, so the end pages can be
    // pulled a little way out.
    const int offset = std::clamp(m_dragOrigin + moved, lastOffset() - slack, slack);
    m_table->setContentOffset({static_cast<float>(offset), 0});
}

void KingChangePalaceView::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    // The clamp brings a page pulled past either end back to the first or the last one.
    const int target =
        std::clamp(restingPage(m_table->getContentOffset().x, touch, pageWidth()), lastOffset(), 0);
    m_table->setContentOffset({static_cast<float>(target), 0}, true);
    // The button goes by the target and not by the list's own offset, which may still be on its
    // way there.
    setButtonState(target);
}

// The change

void KingChangePalaceView::onResetPicClick(RefObject* /*sender*/, unsigned /*event*/)
{
    if (YesNoDialog::refuseAbroad())
        return;
    auto* command = new KingdomExecCommand;
    command->putParam("type", KingdomExecCommand::changePalace);
    command->putParam("palace", looks[m_selected]);
    request(this, command).waitOnScreen().then(&KingChangePalaceView::callBackSuccess);
}

void KingChangePalaceView::callBackSuccess(RefObject* /*result*/)
{
    // The look shown is now the one in use. Storing it in m_look also keeps the button off when
    // the player leafs away and comes back.
    m_resetPicBtn->setEnabled(false);
    m_look = looks[m_selected];
    post(ManagerKingdomView::palaceChanged, m_look);
}
