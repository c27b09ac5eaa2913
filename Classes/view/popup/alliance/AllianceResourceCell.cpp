#include "view/popup/alliance/AllianceResourceCell.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/CC_ITOA.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/CCSliderBar.h"
#include "Ext/GUI/CountWidgets.h"
#include "controller/AllianceManager.h"
#include "controller/FunBuildController.h"
#include "controller/LocalController.h"
#include "engine/base/BoxedValue.h"
#include "engine/draw/Sprite.h"
#include "model/GlobalData.h"

#include <algorithm>
#include <cmath>

int AllianceResourceCell::openLevel(int type)
{
    constexpr int stone = 1;
    constexpr int iron = 2;
    const FunBuildController* buildings = FunBuildController::getInstance();
    return type == iron ? buildings->m_ironOpenLv : type == stone ? buildings->m_stoneOpenLv : 0;
}

AllianceResourceCell* AllianceResourceCell::create(PlayerInfo* receiver, int row)
{
    return createWith<AllianceResourceCell>(&AllianceResourceCell::init, receiver, row);
}

bool AllianceResourceCell::init(PlayerInfo* receiver, int row)
{
    m_kind = &kinds[row];
    if (const Node* root = CCBLoadFile("AllianceTradeCell", this, this))
        setContentSize(root->getContentSize());
    const char* reason = obstacle(receiver);
    const bool isOpen = *reason == 0;
    m_coverNode->setVisible(!isOpen);
    m_coverTxt->setVisible(!isOpen);
    m_coverTxt->setString(isOpen ? "" : localText(reason));
    m_nameTxt->setString(localText(m_kind->name));
    Sprite* icon = CCLoadSprite::createSprite(m_kind->icon);
    icon->setPosition(2, 0);
    m_resNode->addChild(icon);

    m_slider = createCountSlider({.trackCentre = {142, 31},
                                  .trackSize = {290, 25},
                                  .progress = "huadongtiao4.png",
                                  .progressWidth = 290,
                                  .thumbMargin = 20});
    m_slider->addTargetWithActionForControlEvents(this, &AllianceResourceCell::sliderCallBack,
                                                  ControlEvent::valueChanged);
    m_sliderNode->addChild(m_slider, 1);
    m_slider->setEnabled(isOpen);
    m_valueTxt->setString("0");
    return true;
}

const char* AllianceResourceCell::obstacle(const PlayerInfo* receiver) const
{
    const int needed = openLevel(m_kind->type);
    if (FunBuildController::getInstance()->getMainCityLv() < needed)
        return "115088";
    return receiver->mainCityLv < needed ? "115083" : "";
}

bool AllianceResourceCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .as("m_nameTxt", m_nameTxt)
        .as("m_valueTxt", m_valueTxt)
        .as("m_resNode", m_resNode)
        .as("m_sliderNode", m_sliderNode)
        .as("m_coverNode", m_coverNode)
        .as("m_coverTxt", m_coverTxt);
}

int AllianceResourceCell::weight() const
{
    return std::max(static_cast<int>(GlobalData::shared()->resourceWeights[m_kind->weightKey]), 1);
}

void AllianceResourceCell::resetData()
{
    m_value = 0;
    m_valueTxt->setString("0");
    m_ignoreChange = true;
    m_slider->setValue(0);
}

void AllianceResourceCell::sliderCallBack(RefObject* /*sender*/, unsigned /*event*/)
{
    if (m_ignoreChange)
    {
        m_ignoreChange = false;
        return;
    }
    AllianceManager* trade = AllianceManager::getInstance();
    trade->tradeOtherTotal = trade->tradeTotal - getLoad();
    const int most =
        std::min(CCCommonUtils::getCurResourceByType(m_kind->type), trade->tradeLimit / weight());
    const int allowed = std::max(trade->tradeLimit - trade->tradeOtherTotal, 0) / weight();
    const double wanted = static_cast<double>(m_slider->getValue()) * std::max(most, 0);
    m_value = static_cast<int>(std::floor(wanted));
    if (std::ceil(wanted) > allowed)
    {
        m_value = allowed;
        m_ignoreChange = true;
        m_slider->setValue(static_cast<float>(allowed) / static_cast<float>(most));
    }
    m_valueTxt->setString(CC_CMDITOAL(m_value));
    post(changed, BoxedText::create(std::to_string(m_kind->type)));
}
