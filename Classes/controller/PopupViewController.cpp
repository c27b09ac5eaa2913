#include "controller/PopupViewController.h"

#include "engine/base/Log.h"
#include "view/popup/PopupBaseView.h"

PopupViewController* PopupViewController::getInstance()
{
    static auto* instance = new PopupViewController;
    return instance;
}

int PopupViewController::addPopupView(PopupBaseView* /*view*/, bool /*useAnimation*/, bool /*centre*/)
{
    PENDING();
    return {};
}

int PopupViewController::addPopupInView(PopupBaseView* /*view*/, bool /*topAnchored*/, bool /*flag2*/,
                                        bool /*goBackFlag*/, bool /*flag4*/)
{
    PENDING();
    return {};
}

int PopupViewController::addPopupInViewWithAnim(PopupBaseView* /*view*/, bool /*topAnchored*/)
{
    PENDING();
    return {};
}

int PopupViewController::addPopupFromAndroidInView(PopupBaseView* /*view*/, bool /*topAnchored*/)
{
    PENDING();
    return {};
}

int PopupViewController::goBackPopupView(PopupBaseView* /*view*/)
{
    PENDING();
    return {};
}

void PopupViewController::removePopupView(PopupBaseView* /*view*/, bool /*notifySceneChange*/,
                                          bool /*fromNativeMailList*/)
{
    PENDING();
}

void PopupViewController::removeLastPopupView()
{
    PENDING();
}

void PopupViewController::removeLastSystemMailPopupView()
{
    PENDING();
}

void PopupViewController::removeAllPopupView()
{
    PENDING();
}

PopupBaseView* PopupViewController::getCurrentPopupView() const
{
    PENDING();
    return {};
}

PopupBaseView* PopupViewController::getPopupView(int /*id*/) const
{
    PENDING();
    return {};
}

int PopupViewController::getCurrViewCount() const
{
    PENDING();
    return {};
}

int PopupViewController::getGoBackViewCount() const
{
    PENDING();
    return {};
}

bool PopupViewController::pushPop(PopupBaseView* /*view*/, bool /*force*/)
{
    PENDING();
    return {};
}

void PopupViewController::showPushPop()
{
    PENDING();
}

void PopupViewController::addPopFlyHint(FlyHint* /*hint*/)
{
    PENDING();
}

void PopupViewController::removePopFlyHint(FlyHint* /*hint*/)
{
    PENDING();
}

void PopupViewController::addPopFightVictory(FightVictory* /*notice*/)
{
    PENDING();
}

void PopupViewController::removePopFightVictory(FightVictory* /*notice*/)
{
    PENDING();
}

void PopupViewController::addPopOpenBigTileReward(OpenBigTileReward* /*notice*/)
{
    PENDING();
}

void PopupViewController::removeOpenBigTileReward(OpenBigTileReward* /*notice*/)
{
    PENDING();
}

Point PopupViewController::getTouchPoint() const
{
    PENDING();
    return {};
}

void PopupViewController::setTouchPos(const Point& /*point*/)
{
    PENDING();
}

PopupViewController::PopupViewController() {}
