#pragma once

#include "Ext/Bindings.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/ArcPopupBaseView.h"

#include <map>
#include <string>
#include <vector>

class ArcScrollView;
class Button;
class CCLabelQJ;
class NineSprite;
class Sprite;
class ValueArray;

/** The buildings that a slot may hold, on an arc; the chosen one shows on the slot. */
class BuildListView : public ArcPopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    static BuildListView* create(int pos);
    void updateInfo(int pos);
    void refeash(int index);
    void onCloseView();

    Node* getGuideNode(const std::string& name) override;
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void onEnter() override;
    void onExit() override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool init(int pos) override;
    /** False when the city has all that the castle allows. */
    bool addType(int type, ValueArray* entries);
    /** What the type still needs, or "". */
    static std::string getLockText(int type);
    void showCount(int type);
    void arcButtonClick();

    // The quest of the moment may want a certain building.
    struct Guided;
    const Guided* guided() const;
    void followGuide();
    void showHand();
    void onInitEnd(float seconds);
    void AnimationCallbackEnd() {}
    void runTimeline(const char* name);

    void onCreateOrUpClick(RefObject* sender, unsigned event);

    Bound<Node> m_btnNode1;
    Bound<Node> m_arcNode;
    Bound<Node> m_upNode;
    Bound<Button> m_upBtn;
    Bound<CCLabelQJ> m_upBtnMsgLabel;
    Bound<CCLabelQJ> m_nameLabel;
    Bound<Node> m_titleLvNode;
    Bound<NineSprite> m_titleLvBG;
    Bound<CCLabelQJ> m_desLabel;
    Bound<CCLabelQJ> m_lockLabel;
    Bound<CCLabelQJ> m_numLabel;
    Bound<Node> m_handParNode;
    Bound<Sprite> m_handBg;
    Bound<Node> m_npcNode;
    Bound<CCLabelQJ> m_contentText;
    Bound<CCLabelQJ> m_nameText;
    Bound<Node> m_moveNode;
    Bound<Node> m_guidNode;

    int m_pos = 0;
    std::vector<int> m_itemIds;           // the types, in the order of the arc
    std::vector<std::string> m_lockTexts; // of each
    std::map<int, int> m_maxNums;         // how many of a type the castle allows
    int m_curIndex = 0;
    int m_curItemId = 0;
    int m_guideIndex = -1;    // of the type that the hand points at
    int m_guideItemId = 0;    // the type that the tutorial has asked for
    std::string m_guideState; // "init", then the guiding quest or ""
    bool m_ready = false;     // the opening is over
    int m_openCount = 0;      // entries into the scene
    CCSafeObject<ArcScrollView> m_arcView;
};
