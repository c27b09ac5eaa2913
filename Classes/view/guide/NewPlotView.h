/*
 * Declares the dialogue that GuideView::doPlot() puts on its speech layer. The line is filled in
 * by create(), before the view is on stage; entering the stage starts the slide and the timer that
 * allows closing. The bound members belong to the layout and can be used once init() has loaded
 * it.
 */
#pragma once

#include "Ext/Bindings.h"
#include "Ext/CCAniNode.h"
#include "engine/input/TouchDelegate.h"

#include <string>

class Button;
class CCLabelQJ;
class Sprite;

/** One or two people of the story say a line. A tap closes it. */
class NewPlotView : public CCAniNode, public LayoutOwner, public TouchDelegate, public KeyDelegate
{
public:
    static NewPlotView* create(const std::string& plotId);
    // Shifts parts of the layout relative to where they are, and onEnter() moves them back.
    void refreshWord();
    void onEnter() override;
    /** What the tutorial points at meanwhile. */
    Node* getGuideNode();

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;
    bool isClickSwallowed() override { return true; }
    int getPriority() override { return 0; }

private:
    bool init(const std::string& plotId);
    void showOne(const std::string& content, const std::string& figure);
    void showTwo(const std::string& content, const std::string& figure);
    void addPortrait(Node* holder, Sprite* portrait);
    void playMove();
    void canClick(float unused);
    void onCloseClick(RefObject* sender, unsigned event);
    void onAtkClick(RefObject* sender, unsigned event);

    std::string m_plotId;
    std::string m_stepId; // that it belongs to
    // Chosen by refreshWord() and read by playMove(), which must undo the shifts of the matching
    // layout.
    bool m_hasTwoSpeakers = false;
    // Cleared by refreshWord() and set by the timer.
    bool m_canClick = false;

    Bound<Node> m_mainNode, m_main2Node;
    Bound<Node> m_iconNode, m_icon2Node;
    Bound<Node> m_txtNode, m_txt2Node;
    Bound<CCLabelQJ> m_contentText, m_content2Text;
    Bound<CCLabelQJ> m_nameText, m_name2Text;
    Bound<Node> m_nextNode, m_next2Node;
    Bound<Sprite> m_leftArr, m_rightArr;
    Bound<Button> m_closeBtn, m_atkBtn;
};
