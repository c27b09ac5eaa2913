#include "view/popup/PopupBaseView.h"

#include "Ext/GUI/CCModelLayerColor.h"
#include "engine/base/Log.h"

PopupBaseView* PopupBaseView::create()
{
    PENDING();
    return {};
}

PopupBaseView::PopupBaseView() = default;

PopupBaseView::~PopupBaseView() = default;

bool PopupBaseView::init()
{
    PENDING();
    return {};
}

void PopupBaseView::closeSelf()
{
    PENDING();
}

void PopupBaseView::setTitleName(const std::string& /*title*/, int /*style*/)
{
    PENDING();
}

void PopupBaseView::setModelLayerTouchCallback(const std::function<void(Touch*)>& /*callback*/)
{
    PENDING();
}

void PopupBaseView::setModelLayerDisplay(bool /*visible*/)
{
    PENDING();
}

void PopupBaseView::setModelLayerOpacity(int /*opacity*/)
{
    PENDING();
}

void PopupBaseView::setModelLayerColor(const Color3B& /*color*/)
{
    PENDING();
}

void PopupBaseView::setModelLayerTouchPriority(int /*priority*/)
{
    PENDING();
}

void PopupBaseView::setModelLayerPosition(const Point& /*position*/)
{
    PENDING();
}

void PopupBaseView::setModelLayerContentSize(const Size& /*size*/)
{
    PENDING();
}

void PopupBaseView::removeModelLayer()
{
    PENDING();
}

float PopupBaseView::getBGHeight() const
{
    PENDING();
    return {};
}

float PopupBaseView::getNewBGHeight() const
{
    PENDING();
    return {};
}

float PopupBaseView::getExtendHeight() const
{
    PENDING();
    return {};
}

float PopupBaseView::getTopBarHei() const
{
    PENDING();
    return {};
}

float PopupBaseView::getTopBarHei2() const
{
    PENDING();
    return {};
}

void PopupBaseView::changeBGHeight(Node* /*node*/) const
{
    PENDING();
}

void PopupBaseView::changeNewBGHeight(Node* /*node*/) const
{
    PENDING();
}

void PopupBaseView::changeBGMaxHeight(Node* /*node*/) const
{
    PENDING();
}

void PopupBaseView::setIsHDPanel(bool /*hd*/)
{
    PENDING();
}

PopupBaseView::setIsHDPanel(/*hd*/)
{
    PENDING();
    return {};
}

void PopupBaseView::addToLayer(int /*x*/, int /*y*/)
{
    PENDING();
}

bool PopupBaseView::isAniComplete()
{
    PENDING();
    return {};
}

void PopupBaseView::setAniCompleteCallback(const std::function<void()>& /*callback*/)
{
    PENDING();
}

bool PopupBaseView::adjustPadScreen()
{
    PENDING();
    return {};
}

void PopupBaseView::removeFromLayer(bool /*cleanup*/, bool /*isNewMailListPopup*/)
{
    PENDING();
}

void PopupBaseView::onRemoveAnimationPlayBack(bool /*cleanup*/)
{
    PENDING();
}

void PopupBaseView::onRemoveAniCallBack()
{
    PENDING();
}

void PopupBaseView::setReturnPlayAnim()
{
    PENDING();
}

void PopupBaseView::playReturnFinish()
{
    PENDING();
}

void PopupBaseView::PlayCloseAnim()
{
    PENDING();
}

void PopupBaseView::setReturnCloseAnim()
{
    PENDING();
}

void PopupBaseView::setAniFlag()
{
    PENDING();
}

void PopupBaseView::whenPalyFinishAnim()
{
    PENDING();
}

std::function<PopupBaseView::void()> m_aniCompleteCallback
{
    PENDING();
    return {};
}
