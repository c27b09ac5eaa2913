#pragma once

#include "Ext/Bindings.h"
#include "Ext/CCAniNode.h"
#include "engine/draw/Sprite.h"

class CCLabelQJ;

/** The bars over a building that is tapped to speed it up: the player's stamina, and how much time the taps
 * saved. */
class SpeedUpNode : public CCAniNode, public LayoutOwner
{
public:
    static SpeedUpNode* create();
    bool init() override;
    void showSpeedUpNode();
    /** For collecting: without a job. */
    void showResSpeedUp();
    void hideSpeedUpNode();
    /** -1 ends the updates. */
    void refreshQueueNode(int qid);
    void refreshResSpeedUp();
    void setSpeedUpBarPos(const Point& top, const Point& bottom);
    bool isSpeedBarShow() { return isVisible() && m_qid != -1; }
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    void updateEneryBar(float unused = 0);
    void updateBuildBar(float unused = 0);

    Bound<Sprite> m_eneryBar;
    Bound<Sprite> m_buildUpBar;
    Bound<CCLabelQJ> m_eneryTxt;
    Bound<CCLabelQJ> m_buildTxt;
    Bound<CCLabelQJ> m_contentText;
    Bound<Node> m_speedUpContainer;
    Bound<Node> m_container;
    Bound<Node> m_timeBarNode;
    Bound<Node> m_eneryBarNode;
    int m_qid = -1;
    float m_eneryBarScale = 1; // of full bars
    float m_buildBarScale = 1;
};
