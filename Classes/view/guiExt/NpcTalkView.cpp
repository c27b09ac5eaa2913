/*
 * Shows one spoken line in a popup whose text slides in from the right while the picture fades in.
 * The layout is loaded and filled in init, the movement waits for onEnter, and the end of a touch
 * closes the popup and resets the city's talk time.
 */
#include "view/guiExt/NpcTalkView.h"

#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/SceneController.h"
#include "engine/action/IntervalActions.h"
#include "scene/cropscene/ImperialScene.h"
#include "view/shapes/OnStage.h"

static constexpr float slide = 300;

NpcTalkView* NpcTalkView::create(const std::string& text)
{
    // Given to the autorelease pool before init, so a view whose init fails is freed as well.
    auto* view = new NpcTalkView(text);
    view->autorelease();
    return view->init() ? view : nullptr;
}

bool NpcTalkView::init()
{
    PopupBaseView::init();
    setIsHDPanel(true);
    loadLayout(this, "NpcTalkView");
    // Starts 300 points to the right; the move in onEnter takes back exactly this distance.
    m_txtNode->moveBy(slide, 0);
    refreshWord();
    touchesOnStage(this, 1, Swallow::no);
    return true;
}

bool NpcTalkView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_contentText, m_nameText, m_mainNode, m_iconNode, m_txtNode, m_nextNode);
}

void NpcTalkView::refreshWord()
{
    m_contentText->setString(m_text);
}

void NpcTalkView::onEnter()
{
    PopupBaseView::onEnter();
    // Guards front(), which must not be called on an empty list.
    if (m_iconNode->getChildrenCount() > 0)
    {
        Node* picture = m_iconNode->getChildren().front();
        picture->stopAllActions();
        if (ColorProtocol* colored = picture->asColored())
            colored->setOpacity(0);
        picture->runAction(FadeIn::create(0.3f));
    }
    m_txtNode->runAction(MoveBy::create(0.2f, {-slide, 0}));
}

bool NpcTalkView::ccTouchBegan(Touch* /*touch*/, TouchEvent* /*event*/)
{
    // The touch has to be claimed here, or ccTouchEnded would not be called for it.
    return true;
}

void NpcTalkView::ccTouchEnded(Touch* /*touch*/, TouchEvent* /*event*/)
{
    onCloseClick(nullptr, 0);
}

void NpcTalkView::onCloseClick(RefObject* /*sender*/, unsigned /*event*/)
{
    closeSelf();
    // There is nothing to reset when the city is not the current scene.
    if (ImperialScene* city = SceneController::getInstance()->getImperialScene())
        city->reSetTalkTime();
}
