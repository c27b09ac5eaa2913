#pragma once

#include "Ext/Bindings.h"
#include "engine/base/WeakNode.h"
#include "view/popup/PopupBaseView.h"

#include <array>
#include <string>

class Button;
class CCLabelQJ;
class CommandBase;
class Draft;
class EditBox;
class Sprite;

/** Founds an alliance. The server checks its name while it is typed. */
class CreateAllianceView : public PopupBaseView, public LayoutOwner
{
public:
    static CreateAllianceView* create(float unused);
    bool init() override;

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

private:
    void addFields();
    void showPrice();
    void checkName(float seconds);
    void askWhetherFree(const std::string& name);
    void onCheckFailed(RefObject* told);
    void onCheckAllianceName(RefObject* result);
    void ontClickCreate(RefObject* sender, unsigned event);
    void onCreateAlliance(RefObject* result);
    void createSuccess();
    void forgetDrafts();
    void onCancelClick(RefObject* sender, unsigned event);
    void onNameBgClick(RefObject* sender, unsigned event);
    /** The one that the server knows for the device's language. */
    static std::string setDefaultAllianceLanguge();

    Bound<CCLabelQJ> m_step1TitleLabel;
    Bound<CCLabelQJ> m_step1ContentLabel;
    Bound<Node> m_step1Node;
    Bound<Node> m_nameOkNode;
    Bound<Node> m_fireNode1;
    Bound<Node> m_fireNode2;
    Bound<Button> m_btnCreate;
    Bound<CCLabelQJ> m_allianceBtnTitle;
    Bound<CCLabelQJ> m_createBtnCost;
    Bound<Button> m_btnCancel;
    Bound<CCLabelQJ> m_titleLabel;
    Bound<CCLabelQJ> m_enterNameTxt;
    Bound<CCLabelQJ> m_unionTitleTxt;
    Bound<Node> m_nameNode;
    Bound<Sprite> m_iconGold;
    CCSafeObject<CCLabelQJ> m_cancleLabel; // on pads only

    CCSafeObject<EditBox> m_nameBox;
    CCSafeObject<EditBox> m_introBox;
    std::array<Draft*, 2> m_drafts{}; // their children
    std::string m_checkedName;        // what stood in the box last; empty after a lost check
    bool m_isNameFree = false;
    WeakRef<CommandBase> m_check; // of the name in the box
};
