#pragma once

#include "Ext/Bindings.h"
#include "view/popup/PopupBaseView.h"
#include "view/shapes/TapBeside.h"

class Button;
class CCLabelQJ;
class NineSprite;

/** For how long troops are to explore a monster camp. No screen opens it. */
class MonsterDetailView : public PopupBaseView, public LayoutOwner, public TapBeside
{
public:
    static MonsterDetailView* create(unsigned tileIndex);
    /** The first button while it is enabled, whatever the name. */
    Node* getGuideNode(const std::string& name) override;

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

private:
    bool init(unsigned tileIndex);
    void updateView(RefObject* tileIndex);
    void requestDetail();
    void addButton();
    void setButtonState(double secondsLeft);
    void updateViewTime(float seconds);

    void onClickButton1(RefObject* sender, unsigned event);
    void onClickButton2(RefObject* /*sender*/, unsigned /*event*/) { openMarchPanel(2); }
    void onClickButton3(RefObject* /*sender*/, unsigned /*event*/) { openMarchPanel(3); }
    void onClickButton4(RefObject* /*sender*/, unsigned /*event*/) { openMarchPanel(4); }
    void openMarchPanel(int choice);

    static constexpr int choiceCount = 4;
    unsigned m_index = 0;
    Bound<Button> m_buttons[choiceCount];
    Bound<CCLabelQJ> m_progressLabel;
    Bound<CCLabelQJ> m_titleText;
    Bound<CCLabelQJ> m_hintText;
    Bound<NineSprite> m_bg;
};
