/*
 * Hands out the one shared display and passes entering and leaving the stage on to Layer. The
 * object is made at the first call of getInstance.
 */
#include "view/popup/UIComponent.h"

#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/CCLabelQJBMFont.h"
#include "Ext/GUI/CCModelLayerColor.h"
#include "Ext/GUI/ZVHeadImgNode.h"
#include "engine/control/Button.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/ProgressTimer.h"
#include "engine/text/SystemLabel.h"
#include "model/QuestInfo.h"
#include "scene/cropscene/FunBuildBtnsView.h"
#include "scene/cropscene/HelperBtnView.h"
#include "scene/cropscene/SpeBuildBtnsView.h"
#include "view/guiExt/FlyCBuildTitleView.h"
#include "view/guiExt/FlyCBuildView.h"

UIComponent* UIComponent::getInstance()
{
    // Runs once, so later calls return the same pointer. It only constructs the object; init with
    // a size is a separate call.
    static auto* instance = new UIComponent();
    return instance;
}

void UIComponent::purgeData()
{
    PENDING();
}

UIComponent::UIComponent() = default;
UIComponent::~UIComponent() = default;

bool UIComponent::init(const Size& /*size*/)
{
    PENDING();
    return true;
}

void UIComponent::onEnter()
{
    // An override replaces the base method, so without this call Layer's own entry work would be
    // skipped.
    Layer::onEnter();
}

void UIComponent::onExit()
{
    Layer::onExit();
}

void UIComponent::showNewGuideUI(bool /*show*/)
{
    PENDING();
}

void UIComponent::guideEnd(RefObject* /*object*/)
{
    PENDING();
}

void UIComponent::enterGuideView(RefObject* /*object*/)
{
    PENDING();
}

void UIComponent::onEnterFrame(float /*seconds*/)
{
    PENDING();
}
