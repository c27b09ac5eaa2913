#pragma once

#include "Ext/Bindings.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"

#include <string>

class Button;
class InputFieldMultiLine;
class NineSprite;

/** Writes the answer to a question of the survey. Closing it keeps what was written. */
class TestEditView : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    /** With the question's number. */
    static constexpr const char* closed = "TestEditView.CLOSE.EVENT";

    static TestEditView* create(int index, const std::string& answer);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    void onExit() override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool init(int index, const std::string& answer);
    void addField();
    void onAddlineEvent(RefObject* change);

    int m_index = -1;
    std::string m_originalText;
    Bound<Node> m_infoNode;
    Bound<Node> m_touchNode;
    Bound<Button> m_okBtn;
    Bound<NineSprite> m_bg;
    InputFieldMultiLine* m_inputField = nullptr; // a child
};
