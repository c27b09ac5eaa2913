/*
 * Defines the part of UIComponent for quest hints, guide layers, building button views and the
 * helper. The bodies run PENDING() and touch no member, so they share no state here and can be
 * called in any order. Those with a result give a fixed neutral one: a null pointer, false, 0 or a
 * default Point. Callers have to cope with these values, above all with the null pointers.
 */
#include "view/popup/UIComponent.h"

Node* UIComponent::getNodeByIndex(const std::string& /*area*/)
{
    PENDING();
    // The area isn't looked at, so every string, even an empty one, gives null; test the result
    // before using it as a node.
    return nullptr;
}

void UIComponent::checkShowQuestPrc()
{
    PENDING();
}

void UIComponent::playQuestRect()
{
    PENDING();
}

void UIComponent::hideHandArrow()
{
    PENDING();
}

void UIComponent::hideQuestRect()
{
    PENDING();
}

void UIComponent::addTaskBubble2(float /*width*/, float /*height*/)
{
    PENDING();
}

void UIComponent::CheckGuideUIShow()
{
    PENDING();
}

void UIComponent::showUIQuestNode(bool /*show*/)
{
    PENDING();
}

Point UIComponent::getQuestNodePosition()
{
    PENDING();
    // A default Point can't be told from a real position by its value, so it is no sign that a
    // node exists.
    return {};
}

void UIComponent::onMoveAndPlay(int /*kind*/)
{
    PENDING();
}

void UIComponent::hideFlyArrow(float /*seconds*/)
{
    PENDING();
}

void UIComponent::showShakeGuideLayer()
{
    PENDING();
}

void UIComponent::removeShakeGuide()
{
    PENDING();
}

void UIComponent::addTargetGuideView()
{
    PENDING();
}

void UIComponent::removeTargetGuideView()
{
    PENDING();
}

void UIComponent::showTargetGuideView(bool /*show*/)
{
    PENDING();
}

bool UIComponent::isVisibleTargetGuideNode()
{
    PENDING();
    // With false, a caller takes the branch for a guide node that isn't seen.
    return false;
}

void UIComponent::onShowNpcBuild(int /*buildKey*/, float /*offset*/)
{
    PENDING();
}

void UIComponent::onHideNpcBuild()
{
    PENDING();
}

void UIComponent::onShowSpeNpcBuild(int /*id*/)
{
    PENDING();
}

void UIComponent::onHideSpeNpcBuild()
{
    PENDING();
}

void UIComponent::onShowHelperView()
{
    PENDING();
}

void UIComponent::onHideHelperView()
{
    PENDING();
}

FunBuildBtnsView* UIComponent::getFunBuildBtnview()
{
    PENDING();
    // Null here means that there is no view to use; check it before calling into the buttons.
    return nullptr;
}

SpeBuildBtnsView* UIComponent::getSpeBuildBtnView()
{
    PENDING();
    return nullptr;
}

int UIComponent::getHelperNum()
{
    PENDING();
    return 0;
}

void UIComponent::updateHelper()
{
    PENDING();
}

void UIComponent::updateHelperNum()
{
    PENDING();
}

void UIComponent::updateHelperGuide(float /*seconds*/)
{
    PENDING();
}

Point UIComponent::getHelperItemPosWorld()
{
    PENDING();
    // As with getQuestNodePosition, the caller gets a plain Point and no word on whether an item
    // is there.
    return {};
}

void UIComponent::setHelperFristGuide(bool /*first*/)
{
    PENDING();
}

void UIComponent::updateFreeBuff(float /*seconds*/)
{
    PENDING();
}
