/*
 * Shows what resources are missing and what they cost in gold, and lets the player pay, cancel or
 * go and collect them. create turns the amounts into a list of icons, init calls load for the
 * layout and texts and then lays out one column for each missing kind. load also stores the
 * opener, its action and the shown price, and the OK handler works from these. costs may add a
 * fresh price check after creation. The Go button leaves the dialog for the city, where a tutorial
 * step or a move of the view shows where to collect.
 */
#include "view/popup/dialogs/ConfirmDialogView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "Ext/ResourcePicture.h"
#include "controller/FunBuildController.h"
#include "controller/GuideController.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "controller/SceneController.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "engine/draw/Sprite.h"
#include "engine/files/UserDefaults.h"
#include "model/GlobalData.h"
#include "scene/cropscene/ImperialScene.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Sheets.h"

#include <algorithm>

namespace
{
constexpr int resourceSheets = 502;
// Both the step from one column to the next and, less 5, the widest an amount may be.
constexpr float columnWidth = 65;
/** Until then the player collects what is missing instead of buying it. */
constexpr int firstBuyingCityLevel = 5;
/** The fields of the city. */
constexpr Point collectingPlace{2238, 764};
} // namespace

ConfirmDialogView* ConfirmDialogView::create(int food, int wood, int iron, int stone, int money, int gold,
                                             RefObject* target, Handler<> selector,
                                             const std::string& tipText, const std::string& buttonText)
{
    // The order here is the order on screen from left to right, and it differs from the order of
    // the parameters.
    const std::vector<Missing> missing{{resourcePicture("WOOD"), wood},
                                       {resourcePicture("STONE"), stone},
                                       {resourcePicture("IRON"), iron},
                                       {resourcePicture("FOOD"), food},
                                       {"ui_money.png", money}};
    return createWith<ConfirmDialogView>(&ConfirmDialogView::init, missing, gold, target, selector, tipText,
                                         buttonText);
}

bool ConfirmDialogView::init(const std::vector<Missing>& missing, int gold, RefObject* target,
                             Handler<> selector, const std::string& tipText, const std::string& buttonText)
{
    loadSheets({resourceSheets});
    // load must come first, because it binds the buttons and the node that the rest of init works
    // on.
    if (!load(gold, target, selector, tipText.empty() ? localText("102177") : tipText,
              buttonText.empty() ? localText("102131") : buttonText))
        return false;
    if (GuideController::share()->isInTutorial())
        GuideController::share()->setGuide("");

    // Just one of the two buttons shows: at city level 4 it is Go, at level 5 it is OK.
    const bool buys = FunBuildController::getInstance()->getMainCityLv() >= firstBuyingCityLevel;
    m_btnOk->setVisible(buys);
    m_btnGo->setVisible(!buys);
    float x = 0;
    for (const auto& [icon, amount] : missing)
    {
        // A kind that is not missing takes no column: with only 300 stone and 200 food lacking,
        // stone stands at 0 and food at 65.
        if (amount <= 0)
            continue;
        addMissing(CCLoadSprite::createSprite(icon), x, amount);
        x += columnWidth;
    }
    return true;
}

ConfirmDialogView* ConfirmDialogView::costs(const std::function<int()>& priceNow,
                                            const std::function<void()>& askAgain)
{
    // Without this call m_priceNow is empty and OK goes straight to the opener's action. Both
    // functions are needed together, since askAgain is called without a check of its own.
    m_priceNow = priceNow;
    m_askAgain = askAgain;
    return this;
}

bool ConfirmDialogView::load(int gold, RefObject* target, Handler<> selector, const std::string& tipText,
                             const std::string& buttonText)
{
    PopupBaseView::init();
    m_target = target;
    m_selector = selector;
    m_price = gold;
    setIsHDPanel(true);
    loadLayout(this, "ConfirmDialog", Director::shared()->getWinSize());
    setTitleName("");
    touchesOnStage(this, 1, Swallow::yes);

    // An empty text leaves the one in the layout, which matters to subclasses that hand their
    // texts on unchanged.
    if (!tipText.empty())
        m_tipTxt->setString(tipText);
    m_needTip->setString(localText("102178"));
    if (!buttonText.empty())
        m_btnTxt->setString(buttonText);
    m_useGoldTxt->setString(CC_ITOA(gold));
    CCCommonUtils::setButtonTitle(m_btnCancel, localText("115021"));
    CCCommonUtils::setButtonTitle(m_btnGo, localText("7100354"));
    return true;
}

// Bindings

bool ConfirmDialogView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_tipTxt, m_needTip, m_btnTxt, m_useGoldTxt, m_resNode, m_bg, m_btnOk, m_btnCancel, m_btnGo);
}

ControlHandler ConfirmDialogView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("keyPressedBtnOk", &ConfirmDialogView::keyPressedBtnOk)
        .does("keyPressedBtnCancel", &ConfirmDialogView::keyPressedBtnCancel)
        .does("keyPressedBtnGo", &ConfirmDialogView::keyPressedBtnGo);
}

// Data

void ConfirmDialogView::addMissing(Sprite* icon, float x, int amount)
{
    icon->setPosition(x, 0);
    m_resNode->addChild(icon);
    // Font size and scale balance each other: 22 at scale 1 and 44 at scale 0.5 both show as 22.
    CCLabelQJ* label = CCLabelQJ::create(CC_ITOA_K(static_cast<long>(amount)), byScreen(22.f, 44.f), {},
                                         HorizontalAlignment::left, VerticalAlignment::top);
    label->setColor({255, 0, 0});
    label->setScale(byScreen(1, 0.5f));
    fitLabelWidth(label, columnWidth - 5);
    // Fitting concerns the width only. The smaller scale is taken so that a short number is not
    // stretched wider than its height allows.
    label->setScaleX(std::min(label->getScaleX(), label->getScaleY()));
    label->setPosition(x + 2, -40);
    m_resNode->addChild(label);
}

// Handlers

/** Outside the dialog a touch is a No; inside, the buttons get it. */
bool ConfirmDialogView::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    if (isTouchInside(m_bg, touch))
        return false;
    keyPressedBtnCancel(nullptr, 0);
    return true;
}

void ConfirmDialogView::keyPressedBtnOk(RefObject* /*sender*/, unsigned /*event*/)
{
    // The opener's action may remove this dialog, which must last until closeSelf below.
    const KeepAlive keepMe(this);
    // With 50 shown and 60 due now, the opener asks again and its action is not run; at 50 or less
    // it is. The weak m_target is tested first, so the price is not asked for once the opener is
    // gone.
    if (m_target && m_priceNow && m_priceNow() > m_price)
        m_askAgain();
    else
        m_selector(m_target.get());
    closeSelf();
}

void ConfirmDialogView::keyPressedBtnCancel(RefObject* /*sender*/, unsigned /*event*/)
{
    closeSelf();
}

void ConfirmDialogView::keyPressedBtnGo(RefObject* /*sender*/, unsigned /*event*/)
{
    scheduleOnce(&ConfirmDialogView::onMoveBtnGo, 0.1f);
}

void ConfirmDialogView::onMoveBtnGo(float /*seconds*/)
{
    PopupViewController::getInstance()->removeAllPopupView();
    // Outside the city there is no place to move to, and closing the popups is all that happens.
    ImperialScene* city = SceneController::getInstance()->getImperialScene();
    if (!city)
        return;
    city->setUnMoveScence(false);
    const std::string step = firstCollectStep();
    // The mark is kept for each player and each step, for example "77Guide_3400119" for uid 77, so
    // a subclass with a step of its own is counted apart.
    const std::string seen = player().uid + "Guide_" + step;
    if (FunBuildController::getInstance()->getMainCityLv() < firstBuyingCityLevel &&
        !GuideController::share()->isInNewGuide() && UserDefaults::shared()->getInt(seen) != 1)
    {
        GuideController::share()->setGuide(step);
        // Marked at once, so the next Go takes the move below instead of this step.
        UserDefaults::shared()->setInt(seen, 1);
        return;
    }
    city->onMoveToPos(collectingPlace.x, collectingPlace.y, 2, 1.2f, 0.8f, false);
}
