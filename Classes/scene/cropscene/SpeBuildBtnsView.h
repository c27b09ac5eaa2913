#pragma once

#include "Ext/Bindings.h"
#include "Ext/CCAniNode.h"
#include "engine/draw/Sprite.h"
#include "engine/input/TouchDelegate.h"

#include <string>
#include <vector>

class Button;
class CCLabelQJ;
class SystemLabel;

/**
 * The ring of a special building. It shows twice, from the layout of the buildings' ring: the head-up
 * display's copy (mode 0) has the buttons, the city's own (mode 1) stands at the building with its name.
 */
class SpeBuildBtnsView : public CCAniNode, public LayoutOwner, public TouchDelegate
{
public:
    static SpeBuildBtnsView* create();
    bool init() override;
    void onShow(int id, int mode);
    void onShowInfo();
    void onHide();
    /** Hides at once, and ends the building's highlight; `forget` makes the next tap on it a new one. */
    void onHideShadow(bool forget);
    void onHideBtn();
    bool isShow(int id) { return id == m_buildId && isVisible(); }
    /** The last one shown; 0 before the first. */
    int getBuildId() { return m_buildId; }

    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

private:
    static constexpr int buttonCount = 5;
    struct Slot // a button of the row
    {
        CCSafeObject<Button> button;
        CCSafeObject<Node> container; // a visible one is a button that shows
        CCSafeObject<Node> icon;
        CCSafeObject<Node> placeholder;
        CCSafeObject<Button> greyButton;
        CCSafeObject<CCLabelQJ> title;
    };

    void fillButton(int index, const char* icon, const std::string& textId);
    void showRewardGlow();
    void animationFunc();
    void onClickFunc(int index);
    template <int index>
    void onBtnClick(RefObject* /*sender*/, unsigned /*event*/)
    {
        onClickFunc(index);
    }

    int m_buildId = 0;
    std::vector<std::string> m_btnTextIds; // of the buttons that show; each says what its button does
    int m_showMode = 0;

    Slot m_slots[6]; // the last one has no button here
    Bound<Node> m_toolNode;
    Bound<CCLabelQJ> m_goldLabel;
    Bound<Node> m_spdNode;
    Bound<Node> m_container;
    Bound<CCLabelQJ> m_msg5;
    Bound<CCLabelQJ> m_msgV5;
    Bound<Node> m_nameNode;
    Bound<CCLabelQJ> m_nameLabel;
    Bound<Node> m_touchNode;
    CCSafeObject<Node> m_NodeHireFriend;
    Bound<SystemLabel> m_npcText;
    Bound<Sprite> m_npcPic;
    Bound<Node> m_npcTipNode;
    CCSafeObject<Sprite> m_describeIcon;
};
