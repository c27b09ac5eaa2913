/*
 * Shows one text of the guide's story, looked up by the plot's id. An ordinary plot is only filled
 * in and placed, while the end of the battle plays a timed sequence in which the screen darkens,
 * the text comes and goes, and the battle scene and then the guide are told.
 */
#include "view/guide/GuidePlotView.h"

#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/LocalController.h"
#include "engine/action/CallActions.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/director/Director.h"
#include "engine/draw/NineSprite.h"
#include "engine/node/Layer.h"
#include "scene/battle/BattlefieldSceneNew.h"

GuidePlotView* GuidePlotView::create(const std::string& plotId)
{
    return createWith<GuidePlotView>(&GuidePlotView::init, plotId);
}

bool GuidePlotView::init(const std::string& plotId)
{
    m_plotId = plotId;
    CCBLoadFile("GuidePlotViewCCB", this, this);
    // Needs the label that the layout has just bound.
    refreshView();
    if (m_plotId == endOfBattle)
        playEndOfBattle();
    else
        setPositionY(320 - Director::shared()->getWinSize().height / 2);
    return true;
}

void GuidePlotView::playEndOfBattle()
{
    m_bg->setVisible(false);
    // Unseen from the start, or the text would stand there during the second before it fades in.
    m_contentText->setOpacity(0);
    m_contentText->setScale(2);
    // The text is full at 1.5 seconds, the battle is reported over at 3.5, and the guide goes on
    // at 4.
    m_contentText->runAction(
        Sequence::create(DelayTime::create(1), FadeIn::create(0.5f), DelayTime::create(2),
                         VoidCallback::create(this, &GuidePlotView::guideBattleEnd), FadeOut::create(0.5f),
                         VoidCallback::create(this, &GuidePlotView::guideToNext)));
    // Runs beside the text and is opaque from second 1 to 3.75. The report at 3.5 therefore falls
    // behind full cover, and the layer is clear again at 4.75.
    m_colorLayer->runAction(
        Sequence::create(FadeTo::create(1, 255), DelayTime::create(2.75f), FadeTo::create(1, 0)));
}

void GuidePlotView::refreshView()
{
    m_contentText->setString(localText(m_plotId));
}

void GuidePlotView::guideToNext()
{
    // The plot's own id tells the guide which step is done.
    tellGuide(m_plotId);
}

void GuidePlotView::guideBattleEnd()
{
    post(BattlefieldSceneNew::isOver);
}

bool GuidePlotView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_contentText, m_bg, m_colorLayer);
}
