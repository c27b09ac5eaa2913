/*
 * Lets the player choose an amount of one resource with a slider. initRow must run first, because
 * it sets the kind and creates the slider that the other methods use. A move by the player goes
 * from sliderCallBack to the derived class's sliderMoved, which can settle the amount through
 * choose. When code moves the slider, m_ignoreChange keeps that move from being taken for the
 * player's.
 */
#include "view/popup/alliance/ResourceTransferRow.h"

#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/CCSliderBar.h"
#include "Ext/GUI/CountPicker.h"
#include "Ext/ResourcePicture.h"
#include "controller/FunBuildController.h"
#include "controller/LocalController.h"
#include "controller/RewardController.h"
#include "engine/draw/Sprite.h"

#include <cmath>

ResourceTransferRow::ResourceTransferRow() = default;
ResourceTransferRow::~ResourceTransferRow() = default;

int ResourceTransferRow::openLevel(int type)
{
    using enum RewardController::RewardType;
    const FunBuildController* buildings = FunBuildController::getInstance();
    return type == iron ? buildings->m_ironOpenLv : type == stone ? buildings->m_stoneOpenLv : 0;
}

void ResourceTransferRow::initRow(int row, const char* obstacle)
{
    // row must be an index into kinds, 0 to 3.
    m_kind = &kinds[row];
    loadLayout(this, "AllianceTradeCell");
    // An empty obstacle means open; otherwise its text covers the row and the slider is disabled.
    const bool isOpen = *obstacle == 0;
    m_coverNode->setVisible(!isOpen);
    m_coverTxt->setVisible(!isOpen);
    m_coverTxt->setString(isOpen ? "" : localText(obstacle));
    m_nameTxt->setString(localText(m_kind->name));
    Sprite* icon = CCLoadSprite::createSprite(resourcePicture(m_kind->type));
    icon->setPosition(2, 0);
    m_resNode->addChild(icon);

    m_slider = createCountSlider({.trackCentre = {142, 31},
                                  .trackSize = {290, 25},
                                  .progress = "huadongtiao4.png",
                                  .progressWidth = 290,
                                  .thumbMargin = 20});
    m_slider->addTargetWithActionForControlEvents(this, &ResourceTransferRow::sliderCallBack,
                                                  ControlEvent::valueChanged);
    m_sliderNode->addChild(m_slider, 1);
    m_slider->setEnabled(isOpen);
    m_valueTxt->setString("0");
}

bool ResourceTransferRow::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_nameTxt, m_valueTxt, m_resNode, m_sliderNode, m_coverNode, m_coverTxt);
}

void ResourceTransferRow::resetData()
{
    m_value = 0;
    // Raised before setValue, so that the callback for this move is dropped.
    m_ignoreChange = true;
    m_slider->setValue(0);
}

void ResourceTransferRow::sliderCallBack(RefObject* /*sender*/, unsigned /*event*/)
{
    // The flag is good for one event: it is cleared here, and the next change counts as the
    // player's.
    if (m_ignoreChange)
        m_ignoreChange = false;
    else
        sliderMoved(m_slider->getValue());
}

void ResourceTransferRow::choose(double wanted, double most, double allowed)
{
    m_value = static_cast<int>(std::floor(wanted));
    // With 10 allowed, 7.4 wanted gives 7. With 9.8 allowed, 9.6 is refused because its upper
    // whole number is 10: the value becomes 9 and, of 20 at most, the slider goes to 0.49. If most
    // isn't positive, the slider goes to 0, which also avoids the division.
    if (std::ceil(wanted) > allowed || most <= 0)
    {
        m_value = static_cast<int>(allowed);
        m_ignoreChange = true;
        m_slider->setValue(most > 0 ? static_cast<float>(allowed / most) : 0);
    }
    m_valueTxt->setString(CC_CMDITOAL(m_value));
}
