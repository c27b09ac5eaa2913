#pragma once

#include "Ext/Bindings.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/ArcPopupBaseView.h"

#include <string>
#include <vector>

class ArcScrollView;
class Button;
class CCLabelQJ;
class FunBuildInfo;
class NineSprite;
class ValueArray;

/**
 * The buildings that a slot may hold, on an arc; the chosen one shows on the slot. The city and the dragon
 * valley say which these are, and where it is.
 */
class BuildChoiceView : public ArcPopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    BuildChoiceView();
    ~BuildChoiceView() override;
    void updateInfo(int pos);
    virtual void refeash(int index);
    void onCloseView();

    Node* getGuideNode(const std::string& name) override;
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void onEnter() override;
    void onExit() override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

protected:
    bool init(int pos) override;

    // The place
    /** Separated by ";", the best one first. */
    virtual std::string typesFor(int pos) const = 0;
    /** 0 for any number. */
    virtual int getAllowed(int type) const = 0;
    virtual int getBuilt(int type) const = 0;
    /** As many of the allowed ones as there is room for, with those that stand. */
    virtual int getPlaces(int type) const { return getAllowed(type); }
    virtual bool hasBuilding(int type, int level) const = 0;
    /** What keeps an unlocked type from being built, or "". */
    virtual std::string getLimitText(int /*type*/) const { return ""; }
    virtual bool countsLocked() const { return false; }
    virtual void moveCamera() = 0;
    /** 0 shows none. */
    virtual void preview(int type) = 0;
    virtual PopupBaseView* createStart(int type) = 0;

    void arcButtonClick();
    /** The arc stands on the type that the tutorial has asked for. */
    virtual void guideReached() {}
    /** The opening is over. */
    virtual void onInitEnd(float seconds);
    virtual bool mayStart() const { return !m_itemIds.empty(); }

    Bound<Button> m_upBtn;
    int m_pos = 0;
    std::vector<int> m_itemIds; // the types, in the order of the arc
    int m_curIndex = 0;
    int m_curItemId = 0;

private:
    bool addType(int type, ValueArray* entries);
    std::string getLockText(int type) const;
    void showCount(int type);
    void onCreateOrUpClick(RefObject* sender, unsigned event);

    Bound<Node> m_btnNode1;
    Bound<Node> m_arcNode;
    Bound<Node> m_upNode;
    Bound<CCLabelQJ> m_upBtnMsgLabel;
    Bound<CCLabelQJ> m_nameLabel;
    Bound<Node> m_titleLvNode;
    Bound<NineSprite> m_titleLvBG;
    Bound<CCLabelQJ> m_desLabel;
    Bound<CCLabelQJ> m_lockLabel;
    Bound<CCLabelQJ> m_numLabel;
    Bound<Node> m_moveNode;
    Bound<Node> m_guidNode;

    std::vector<std::string> m_lockTexts; // of each type
    int m_guideItemId = 0;                // the type that the tutorial has asked for
    bool m_ready = false;                 // the opening is over
    int m_openCount = 0;                  // entries into the scene
    CCSafeObject<ArcScrollView> m_arcView;
};
