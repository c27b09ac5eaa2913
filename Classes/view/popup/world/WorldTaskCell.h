#pragma once

#include "Ext/Bindings.h"
#include "engine/input/TouchDelegate.h"

class CCLabelQJ;
class NineSprite;
class Sprite;
class SystemLabel;
class WolrdTaskItemInfo;

/** One task among those that are offered or accepted. It hangs from its upper left corner. */
class WorldTaskCell : public Node, public LayoutOwner, public TouchDelegate
{
public:
    static constexpr const char* tapped = "MSG_WOLRD_TASK_CLICK_CELL"; // a notice with the cell's tag

    static WorldTaskCell* create(const WolrdTaskItemInfo* task);
    void setData(const WolrdTaskItemInfo* task);
    void setSelectStatus(bool selected);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool init(const WolrdTaskItemInfo* task);
    void showPicture(const WolrdTaskItemInfo* task);
    void showStatus(const WolrdTaskItemInfo* task);
    static void changeGlowEffColor(const Node* glow, const Color3B& colour);
    void runSelectedAct();

    Bound<Node> m_container; // what bounces
    Bound<CCLabelQJ> m_title;
    Bound<CCLabelQJ> m_status;
    Bound<Sprite> m_statusSkin;
    Bound<Node> m_picNode;
    Bound<Sprite> m_selectedSkin;
    CCSafeObject<Sprite> m_picture; // takes the touches
};

/** How far a task has come. Its position is the middle of its left end. */
class WorldTaskProBar : public Node
{
public:
    static WorldTaskProBar* createCommonBar(int reached, int needed);
    /** Of a march that digs for so many seconds, until a time of the world clock. It hides at the end. */
    static WorldTaskProBar* createMarchBar(double finishTime, int total);

private:
    bool initCommon(int reached, int needed);
    bool initMarch(double finishTime, int total);
    void createUI();
    void scheduleTime(float seconds);

    CCSafeObject<NineSprite> m_fill;
    CCSafeObject<SystemLabel> m_text;
    double m_finishTime = 0;
    int m_total = 0;
};
