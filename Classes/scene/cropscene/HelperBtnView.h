#pragma once

#include "Ext/Bindings.h"
#include "Ext/CCAniNode.h"
#include "engine/draw/Sprite.h"
#include "engine/input/TouchDelegate.h"

#include <map>
#include <string>
#include <vector>

class Button;
class CCLabelQJ;
class SystemLabel;

/** A kind of job; its number is its place in the ring. */
struct HelperBtnType
{
    enum Kind
    {
        collect = 0,
        build = 1,
        train = 2,
        traps = 3,
        heal = 4,
        research = 5,
        worldTask = 6,
        hunt = 7,
        march = 8
    };
    int kind = collect;
    bool operator<(const HelperBtnType& other) const { return kind < other.kind; }
};

struct HelperBtnState
{
    int m_targetId = 0; // a building key, a slot or a special building, by the kind of job
    std::string m_icon;
    std::string m_text;
    bool m_isFree = false; // the job can be begun now
};

/** The ring of what the helper found to do for nothing. */
class HelperBtnView : public CCAniNode, public LayoutOwner, public TouchDelegate
{
public:
    static HelperBtnView* create();
    void onShow();
    void onHide();
    int getFreeNum() { return m_freeNum; }
    void updateHasFree();
    void updateHasFreeNum();
    /** For the builder: a free slot or a building key; -1 when there is nothing to do. */
    int getCanUpgradeBuild();
    static inline bool m_bGuideHelper = false;

    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

private:
    static constexpr int buttonCount = 6;

    bool init() override;
    void firstCheck() { updateHasFree(); }

    // One for each kind of job; the game tells when it may have changed
    void updateWorldResource(RefObject* unused);
    void updateBuildFree(RefObject* unused);
    void updateTrainFree(RefObject* unused);
    void updateFortFree(RefObject* unused);
    void updateHospitalFree(RefObject* unused);
    void updateScieneFree(RefObject* unused);
    void updateTaskFree(RefObject* unused);
    void updateMonsterFree(RefObject* unused);
    void updateSoldiersFree(RefObject* unused);
    /** Takes what a check has found. */
    void setState(HelperBtnType::Kind kind, bool isFree, int target, const char* icon, const char* textId);
    void checkBuilding(HelperBtnType::Kind kind, int type, int queueType, bool hasWork, const char* icon,
                       const char* textId);

    void onBtnClick(RefObject* sender, unsigned event);
    void onBtnClickEnd(float unused);

    std::map<HelperBtnType, HelperBtnState> m_stateMap;
    std::vector<HelperBtnType> m_showTypes; // the free ones, in the order of the buttons
    std::vector<int> m_buildTypes;          // that the builder may propose
    int m_freeNum = 0;
    HelperBtnType m_curType; // whose button was pressed last

    Bound<CCLabelQJ> m_npcText;
    Bound<Sprite> m_npcPic;
    Bound<Node> m_toolNode;
    CCSafeObject<Node> m_touchNode;
    CCSafeObject<Button> m_buttons[buttonCount];
    CCSafeObject<Node> m_buttonNodes[buttonCount];
    CCSafeObject<Node> m_iconNodes[buttonCount];
    CCSafeObject<CCLabelQJ> m_names[buttonCount];
};
