/*
 * Offers the shared notice without a title, for gains or for power alone.
 */
#include "view/guiExt/FlyCBuildView.h"

#include "Ext/GUI/CCLabelQJ.h"
#include "engine/text/SystemLabel.h"

FlyCBuildView* FlyCBuildView::create()
{
    return createWith<FlyCBuildView>(&FlyCBuildView::initFlyCBuildView);
}

bool FlyCBuildView::initFlyCBuildView()
{
    return initNotice("FlyCBuildView");
}

void FlyCBuildView::onShowInfo(int exp, int power)
{
    showGains(exp, power);
}

void FlyCBuildView::onShowPowerInfo(int power)
{
    // Has to precede `showPower`, since it hides this notice too.
    clearStage();
    showPower(power);
}
