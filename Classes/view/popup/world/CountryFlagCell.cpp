/*
 * Shows one flag and lets a tap pick it by broadcasting its code. All cells of a list share one
 * notice: ccTouchEnded posts it with m_code, and clickHead, which listens to the same notice,
 * compares the code that arrives with the cell's own. So a pick marks one flag and clears the
 * others without the cells knowing each other.
 */
#include "view/popup/world/CountryFlagCell.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJTTF.h"
#include "Ext/GUI/TouchInside.h"
#include "Ext/ScalarIn.h"
#include "engine/draw/Sprite.h"
#include "view/shapes/OnStage.h"

CountryFlagCell* CountryFlagCell::create(const std::string& code, bool isChosen, Node* touchArea,
                                         const std::string& notice)
{
    return createWith<CountryFlagCell>(&CountryFlagCell::init, code, isChosen, touchArea, notice);
}

bool CountryFlagCell::init(const std::string& code, bool isChosen, Node* touchArea, const std::string& notice)
{
    loadLayout(this, "CountryFlagCell");
    setData(code, isChosen, touchArea, notice);
    touchesOnStage(this, 0, Swallow::no);
    // Subscribed once, while setData can be called again, so the notice has to stay the same for
    // the cell's whole life.
    observeOnStage(this, notice, &CountryFlagCell::clickHead);
    return true;
}

void CountryFlagCell::setData(const std::string& code, bool isChosen, Node* touchArea,
                              const std::string& notice)
{
    m_code = code;
    m_notice = notice;
    m_touchArea = touchArea;
    // Without this a second call would lay the new flag over the old one.
    m_head->removeAllChildren();
    m_flag = CCCommonUtils::setSpriteMaxSize(CCLoadSprite::createSprite(code + ".png"), 135, false);
    m_head->addChild(m_flag);
    m_selectNode->setVisible(isChosen);
}

bool CountryFlagCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_head, m_selectNode, m_clickNode, m_nameTxt);
}

void CountryFlagCell::clickHead(RefObject* code)
{
    if (code)
        m_selectNode->setVisible(textIn(code) == m_code);
}

bool CountryFlagCell::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    // Both areas must hold the touch, so a part of the cell that lies outside m_touchArea does not
    // react.
    return isTouchInside(m_clickNode, touch) && isTouchInside(m_touchArea, touch);
}

void CountryFlagCell::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    if (isTap(touch, 10) && isTouchInside(m_flag, touch))
        post(m_notice, m_code);
}
