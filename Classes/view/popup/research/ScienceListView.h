/*
 * Declares the panel that leads from a research building to its categories. The layout loader
 * fills the Bound members through onAssignCCBMemberVariable during init, so they can be used only
 * after the layout is loaded. From then on control passes between the timeline callbacks, and
 * m_chosenPosition carries a press from playClose to AnimationClose.
 */
#pragma once

#include "Ext/Bindings.h"
#include "view/popup/PopupBaseView.h"

#include <array>
#include <map>

class Button;
class CCClipNode;
class CCLabelQJ;
class NineSprite;

/** The front of a research building: its four categories, and the research that runs. */
class ScienceListView : public PopupBaseView, public LayoutOwner
{
public:
    static ScienceListView* create(int buildKey);
    // Takes the same way out as a press on a category, so the panel leaves only after FadeOut has
    // ended.
    void pressReturn() override { playClose(0, true); }
    /** Null until the panel has faded in. */
    Node* getGuideNode(const std::string& categoryId) override;

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void onEnter() override;
    void onExit() override;
    void update(float seconds) override;

private:
    // The nodes of one category, bound from the layout names that carry its number.
    struct Category
    {
        Bound<Node> icon;
        Bound<CCLabelQJ> name;
        Bound<NineSprite> nameBG;
        Bound<Button> button;
        Bound<Node> glow;
    };

    bool init(int buildKey);
    void addBackground();
    void addFires();
    /** Null for a position outside 1 to 4. */
    Category* categoryAt(int position);
    void updateInfo();
    void updateScienceType(int position, const std::string& name, const std::string& icon);
    void hideNames();
    void playCircleGlow();
    void stopCircleGlow(RefObject* /*object*/) {}
    /** Fades out, then opens the category at that position; position 0, forced, goes back. */
    void playClose(int position, bool force);
    void AnimationCallback();
    void AnimationClose();
    void closeView(RefObject* object);

    // Each handler passes its own number as the position, unforced, so a button without a category
    // opens nothing.
    void onBtn1Click(RefObject* /*sender*/, unsigned /*event*/) { playClose(1, false); }
    void onBtn2Click(RefObject* /*sender*/, unsigned /*event*/) { playClose(2, false); }
    void onBtn3Click(RefObject* /*sender*/, unsigned /*event*/) { playClose(3, false); }
    void onBtn4Click(RefObject* /*sender*/, unsigned /*event*/) { playClose(4, false); }
    void onBtn5Click(RefObject* /*sender*/, unsigned /*event*/) {}
    void onClearCDClick(RefObject* sender, unsigned event);

    Bound<Node> m_mainNode;
    Bound<Node> m_sceinceNode;
    Bound<Node> m_fireNode1;
    Bound<Node> m_fireNode2;
    Bound<CCLabelQJ> m_desLabel;
    Bound<CCLabelQJ> m_nameText;
    Bound<CCLabelQJ> m_descriptionText;
    Bound<CCLabelQJ> m_timeText;
    Bound<CCLabelQJ> m_hintText;
    Bound<Button> m_btn;
    Bound<NineSprite> m_progressBG;
    Bound<NineSprite> m_progrossBar;
    Bound<Node> m_bottomNode;
    Bound<Node> m_bgContainer;
    Bound<Node> m_node1;
    Bound<Node> m_node2;
    Bound<Node> m_node3;
    Bound<Node> m_node4;
    Bound<Node> m_node5;
    Bound<Node> m_icon5Node;
    Bound<CCLabelQJ> m_name5Label;
    Bound<Button> m_btn5;
    // The index is the position less one.
    std::array<Category, 4> m_categories;
    // Made in init around m_progrossBar; update widens it to uncover the bar.
    CCSafeObject<CCClipNode> m_progressClip;

    int m_buildKey = 0;
    std::map<int, int> m_categoryIds; // by position
    // -1 when nothing is chosen, 0 for going back, otherwise the position of a category.
    int m_chosenPosition = -1;
    // True from the end of FadeIn until onExit.
    bool m_hasOpened = false;
};
