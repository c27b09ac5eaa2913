/*
 * Shows one tutorial hint in a bubble that grows with its text, and holds back touches while it is
 * up. create() fills it from the row of the given id. Lifting the finger posts
 * GuideView::playOver, on which GuideView clears its speech layer and asks for the next step.
 */
#include "view/guide/GuideTips.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/LocalController.h"
#include "engine/base/ValueDict.h"
#include "engine/draw/NineSprite.h"
#include "view/guide/GuideView.h"
#include "view/shapes/OnStage.h"

GuideTips* GuideTips::create(const std::string& tipsId)
{
    return createWith<GuideTips>(&GuideTips::init, tipsId);
}

bool GuideTips::init(const std::string& tipsId)
{
    CCBLoadFile("GuideTips", this, this);
    m_contentText->setString(localText(CCCommonUtils::getPropById(tipsId, "content")));
    // The text must be set before this, because its shown height is read here. A text 90 high
    // gives a bubble 120 high, with text and background centred at 60.
    const Size size(m_bg->getContentSize().width, m_contentText->getShownSize().height + 30);
    m_bg->setPreferredSize(size);
    m_container->setContentSize(size);
    for (Node* part : partsOf(m_contentText, m_bg))
        part->setPosition(size.width / 2, size.height / 2);
    m_container->setPositionY(static_cast<float>(rowOf(tipsId)->getInt("posY")));
    touchesOnStage(this, -100, Swallow::yes);
    keysOnStage(this, this);
    return true;
}

bool GuideTips::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_container, m_contentText, m_bg);
}

bool GuideTips::ccTouchBegan(Touch* /*touch*/, TouchEvent* /*event*/)
{
    return getParent() && isVisible();
}

void GuideTips::ccTouchEnded(Touch* /*touch*/, TouchEvent* /*event*/)
{
    post(GuideView::playOver);
}
