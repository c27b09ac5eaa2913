/*
 * Draws one building's hourly output as a list cell and leads to the building on a tap. init picks
 * one of three layouts: work in progress, boosted or normal. The matching show method fills its
 * labels and makes its node visible, while the other two stay hidden. Touches count only inside
 * both the cell and the node given to setTouchNode, so that node has to be set before the cell
 * reacts.
 */
#include "view/popup/city/TmpBuildCell.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "controller/FunBuildController.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "controller/SceneController.h"
#include "engine/base/BoxedValue.h"
#include "engine/draw/Sprite.h"
#include "model/GlobalData.h"
#include "scene/cropscene/ImperialScene.h"
#include "view/popup/city/ResourceIncome.h"
#include "view/shapes/OnStage.h"

namespace
{
// Sets a label's left edge so that its right edge meets the start of the next: with the next at
// 200 and a width of 60, it goes to 140. It measures the shown text, so the text must be set
// before the call.
void endWhereBegins(CCLabelQJ* label, const CCLabelQJ* next)
{
    label->setPositionX(next->getPositionX() - label->getShownSize().width);
}
} // namespace

TmpBuildCell* TmpBuildCell::create(int buildKey, float effect)
{
    return createWith<TmpBuildCell>(&TmpBuildCell::init, buildKey, effect);
}

bool TmpBuildCell::init(int buildKey, float effect)
{
    m_buildKey = buildKey;
    CCBLoadFile("TmpBuildCell", this, this);
    // All three layouts start hidden, because each show method only turns its own on.
    for (Node* mode : partsOf(m_normalNode, m_upNode, m_effNode))
        mode->setVisible(false);

    const FunBuildInfo& building = FunBuildController::getInstance()->getFunbuildById(buildKey);
    Sprite* picture = CCLoadSprite::createSprite(
        building.pic + "_" + std::to_string(GlobalData::shared()->buildingPicStyle) + ".png");
    if (isHD())
        picture->setScale(1.5f);
    // The picture goes in before the arrow or glow that a show method may add to the same node, so
    // those lie above it.
    m_iconNode->addChild(picture);

    const auto para = building.paras.find(1);
    const std::string output = para == building.paras.end() ? "" : para->second;
    // The fraction is cut off: an output of 1500 with an effect of 12.5 percent gives 187.5 and
    // shows as 187.
    const int bonus = static_cast<int>(static_cast<float>(wholeOf(output)) * effect / 100.0);
    const std::string level = localText("102272", {std::to_string(building.level)});
    // Work comes first: a boosted building that is not idle still shows its levels, and the bonus
    // is left out.
    if (building.state != FunBuildInfo::idle)
        showWork(building, output);
    else if (ResourceIncome::isBoosted(building))
        showBoosted(level, output, bonus);
    else
        showNormal(level, output, bonus);
    touchesOnStage(this, 2, Swallow::yes);
    return true;
}

bool TmpBuildCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_iconNode, m_bg, m_normalNode, m_lvLabel, m_valueLabel, m_valueAddLabel, m_addHLabel,
                 m_upNode, m_curLvLabel, m_nextLvLabel, m_curValueLabel, m_nextValueLabel, m_effNode,
                 m_efflvLabel, m_effValueLabel, m_effValue2Label, m_tmp1Label, m_hLabel);
}

void TmpBuildCell::showWork(const FunBuildInfo& building, const std::string& output)
{
    m_curLvLabel->setString(localText("102272", {std::to_string(building.level)}));
    m_nextLvLabel->setString("->" + localText("102272", {std::to_string(building.level + 1)}));
    m_curValueLabel->setString(output);
    // Only the first field of the next level's values is shown, so "1800,3" gives "->1800". With
    // no fields the arrow stands alone.
    const std::vector<std::string> next = CCCommonUtils::splitString(building.nextLevelParas, ",");
    m_nextValueLabel->setString("->" + (next.empty() ? "" : next[0]));
    Sprite* arrow = CCLoadSprite::createSprite("icon_build_up_2.png");
    arrow->setPosition(-70, 0);
    m_iconNode->addChild(arrow);
    m_upNode->setVisible(true);
}

void TmpBuildCell::showBoosted(const std::string& level, const std::string& output, int bonus)
{
    m_efflvLabel->setString(level);
    m_effValue2Label->setString(bonus > 0 ? "+" + std::to_string(bonus) : "");
    m_tmp1Label->setString(bonus > 0 ? ")" : "");
    // The brackets are spread over separate labels and appear only with a bonus: 1500 and 187 read
    // "(1500", "+187", ")". Without one just the plain output is shown.
    m_effValueLabel->setString(bonus > 0 ? "(" + output : output);
    m_hLabel->setString("/h");
    endWhereBegins(m_effValueLabel.operator->(), m_effValue2Label.operator->());
    Sprite* glow = Sprite::create();
    CCCommonUtils::makeEffectSpr(glow, "Gain_%d.png", 16, 0.1f, 0);
    glow->setScale(2);
    glow->setPosition(-90, -70);
    glow->setOpacity(175);
    m_iconNode->addChild(glow);
    m_effNode->setVisible(true);
}

void TmpBuildCell::showNormal(const std::string& level, const std::string& output, int bonus)
{
    m_lvLabel->setString(level);
    m_valueAddLabel->setString(bonus > 0 ? "+" + std::to_string(bonus) : "");
    m_addHLabel->setString("/h");
    m_valueLabel->setString(output);
    // Comes after both texts are set. Even with an empty bonus the output still ends at the place
    // where the bonus would begin.
    endWhereBegins(m_valueLabel.operator->(), m_valueAddLabel.operator->());
    m_normalNode->setVisible(true);
}

bool TmpBuildCell::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    // The cell's background alone would not do: a part scrolled out of the clip node would still
    // take touches.
    return m_clipNode && isTouchInside(m_clipNode.get(), touch) && isTouchInside(m_bg, touch);
}

void TmpBuildCell::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    ImperialScene* city = SceneController::getInstance()->getImperialScene();
    // A move of 20 or more counts as scrolling and not as a tap; without a city scene there is
    // nowhere to lead to.
    if (movedY(touch) >= 20 || !city)
        return;
    // The building's key is read before the popups are removed, since this cell may go with them.
    city->onMoveToBuildAndPlay(m_buildKey, true, 0, 0);
    PopupViewController::getInstance()->removeAllPopupView();
}
