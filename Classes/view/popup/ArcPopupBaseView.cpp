#include "view/popup/ArcPopupBaseView.h"

#include "engine/base/Log.h"
#include "engine/draw/RenderTexture.h"

ArcPopupBaseView::~ArcPopupBaseView() = default;

bool ArcPopupBaseView::init(int /*arcType*/)
{
    PENDING();
    return {};
}

void ArcPopupBaseView::showArcModel(int /*arcType*/)
{
    PENDING();
}
