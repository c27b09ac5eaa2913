#pragma once

#include "Ext/Bindings.h"
#include "view/popup/PopupBaseView.h"

#include <vector>

class Button;
class ListView;

/**
 * A screen with the flags of all countries, of which the player picks one. A view that opens it says what the
 * button does with the flag.
 */
class FlagChoiceView : public PopupBaseView, public LayoutOwner
{
public:
    ~FlagChoiceView() override;
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

protected:
    FlagChoiceView();
    using PopupBaseView::init;
    /** The notice carries the code of a flag that was picked, as a boxed text: the view and its flags follow
     * it. */
    bool init(const char* titleId, const char* pickedNotice);
    /** The code under which the country's flag is shown and picked. */
    virtual std::string getCodeOf(const std::string& country) const { return country; }
    /** Whether a flag that comes into view bears the mark. */
    virtual bool isMarked(const std::string& code) const { return code == m_selectFlag; }
    virtual bool canChange() const { return !m_selectFlag.empty(); }
    virtual void onChangeClick(RefObject* sender, unsigned event) = 0;

    std::string m_selectFlag; // empty until one is picked

private:
    void fitToWindow(const Node* root);
    void onPicClick(RefObject* code);

    std::string m_pickedNotice;
    std::vector<std::string> m_flags;
    CCSafeObject<ListView> m_tableView;
    Bound<Node> m_listContainer;
    Bound<Node> m_viewBg;
    Bound<Button> m_changeBtn;
};
