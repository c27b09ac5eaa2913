#pragma once

#include "Ext/Bindings.h"
#include "Ext/CCAniNode.h"
#include "controller/QueueController.h"
#include "engine/control/Button.h"
#include "engine/draw/NineSprite.h"

#include <string>

class CCLabelQJ;
class QueueInfo;

/**
 * The bubble over a building of the city or the dragon valley: its job with a bar and the time left, and
 * buttons, of which the first that shows is pressed by a tap on the building.
 */
class BuildBubble : public CCAniNode, public LayoutOwner
{
public:
    /** What stands out. */
    enum Offer
    {
        nothing = 0,
        finish = 1,
        receive = 2,
        help = 3,
        collect = 4
    };

    /** Whether a tap on the building presses the bubble. */
    bool isCanClick();
    void ClickState();
    void autoClickRecBtn() { onRecBtnClick(nullptr, 0); }
    Node* getGuideNode(const std::string& name);
    bool isRecNodeDisplay() { return m_recNode && m_recNode->isVisible(); }
    bool isFreeNodeDisplay() { return m_freeNode && m_freeNode->isVisible(); }
    bool isHlpNodeDisplay() { return m_helpNode && m_helpNode->isVisible(); }
    bool isGetNodeDisplay() { return m_getNode && m_getNode->isVisible(); }
    /** Wiggles one of the buttons, and no other. */
    virtual void onPlayCanRec(int offer);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

protected:
    static constexpr int noQueue = QueueController::noQueue;
    static constexpr int touchPriority = 4;

    virtual void onFreeBtnClick(RefObject* sender, unsigned event) = 0;
    virtual void onRecBtnClick(RefObject* sender, unsigned event) = 0;
    virtual void onHelpBtnClick(RefObject* sender, unsigned event) = 0;
    virtual void onGetBtnClick(RefObject* sender, unsigned event) = 0;

    /** With no button shown yet. */
    void loadLayout();
    /** Null when it is gone. */
    QueueInfo* queue() const;
    void showTimeLeft(QueueInfo& job);
    /** Or takes the offer back. */
    void offerFreeFinish(bool isFree);
    void setIcon(Node* holder, const std::string& frame);

    int m_buildingKey = 0;
    int m_queueType = 0;
    int m_qid = noQueue;
    int m_sumTime = 1;
    int m_leftTime = 0; // below 0 nothing is refreshed

    Bound<Node> m_upNode;
    Bound<NineSprite> m_bar;
    Bound<NineSprite> m_bar2;
    Bound<CCLabelQJ> m_timeLabel;
    Bound<Node> m_msgNode;
    Bound<CCLabelQJ> m_msgLabel;
    Bound<Node> m_iconNode;
    Bound<Node> m_freeNode;
    CCSafeObject<Button> m_freeBtn;
    Bound<CCLabelQJ> m_freeLabel;
    Bound<Node> m_freeTouchNode;
    Bound<Node> m_helpNode;
    CCSafeObject<Button> m_helpBtn;
    Bound<Node> m_helpIconNode;
    Bound<Node> m_recNode;
    CCSafeObject<Button> m_recBtn;
    Bound<Node> m_recIcon;
    Bound<Node> m_getNode;
    CCSafeObject<Button> m_getBtn;
    Bound<Node> m_getIconNode;
};
