#include "scene/cropscene/FunBuildBtnsView.h"

#include "engine/base/Log.h"

FunBuildBtnsView* FunBuildBtnsView::create()
{
    PENDING();
    return nullptr;
}

void FunBuildBtnsView::onShow(int /*buildKey*/, float /*scale*/, int /*mode*/)
{
    PENDING();
}

void FunBuildBtnsView::onHide()
{
    PENDING();
}

bool FunBuildBtnsView::isShow(int /*buildKey*/)
{
    PENDING();
    return false;
}

int FunBuildBtnsView::getBuildId()
{
    PENDING();
    return -1;
}

void FunBuildBtnsView::hideAllBuildBtnTips()
{
    PENDING();
}

bool FunBuildBtnsView::speedUPHandShow()
{
    PENDING();
    return false;
}

Node* FunBuildBtnsView::getGuideNode(const std::string& /*name*/)
{
    PENDING();
    return nullptr;
}

Node* FunBuildBtnsView::getBtnNode(const std::string& /*name*/)
{
    PENDING();
    return nullptr;
}
