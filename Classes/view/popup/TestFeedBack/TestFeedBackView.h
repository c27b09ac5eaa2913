/*
 * Declares a survey popup and the rows of its list. The popup gets its nodes and button handlers
 * from a layout, keeps two text fields of its own, and is both a touch receiver and an edit box
 * delegate. A row is filled from one dictionary of survey data and takes touches itself. Of its
 * surroundings it keeps just a plain pointer to the list node.
 */
#pragma once

#include "Ext/Bindings.h"
#include "engine/control/EditBox.h"
#include "engine/control/TableViewCell.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"
#include "view/shapes/WaitSign.h"

#include <string>

class CCLabelQJ;
class ListView;
class NineSprite;
class ValueArray;
class ValueDict;

/** A question of the survey, and whether it has an answer. */
class TestFeedBackCell : public TableViewCell, public LayoutOwner, public TouchDelegate
{
public:
    /** "0" when one of the survey's fields is opened, "1" when it was closed. */
    static constexpr const char* edited = "TESTFEEDBACK_EDIT";

    static TestFeedBackCell* create(ValueDict* item, Node* list);
    // Takes the same arguments as create, so a row that already exists can be given another
    // question.
    void setData(ValueDict* item, Node* list);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool init(ValueDict* item, Node* list);
    void showAnswered();
    void isEdit(bool isEdited);
    void notifyBack(RefObject* canTouch);
    void dataChange(RefObject* change);
    void dataChangeBG(RefObject* index);

    int m_index = 0;
    std::string m_suggestion;
    bool m_canTouch = true;
    Node* m_clipNode = nullptr; // the list, which is longer-lived
    // Bound members get their nodes by name through onAssignCCBMemberVariable while the layout
    // loads, so nothing may use them before that.
    Bound<CCLabelQJ> m_infoTTF1;
    Bound<CCLabelQJ> m_infoTTF2;
    Bound<Node> m_touchNode;
    Bound<NineSprite> m_sprBG;
};

/** The survey among the players. The server gets the answers when the player is done. */
class TestFeedBackView : public PopupBaseView,
                         public LayoutOwner,
                         public TouchDelegate,
                         public EditBoxDelegate
{
public:
    static TestFeedBackView* create();

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void editBoxEditingDidBegin(EditBox* box) override;
    void editBoxEditingDidEnd(EditBox* box) override;
    void editBoxReturn(EditBox* box) override;

private:
    bool init() override;
    void fitWindow();
    void initData(RefObject* object);
    EditBox* addBox(Node* holder, int letters, const std::string& placeholder);
    void onGameTick(float seconds);

    void onOkClick(RefObject* sender, unsigned event);
    void onCloseBtnClick(RefObject* sender, unsigned event);

    Bound<Node> m_viewNode;
    Bound<Node> m_listNode;
    Bound<Node> m_bottomNode;
    Bound<Node> m_serverNode;
    Bound<Node> m_rawNode;
    Bound<CCLabelQJ> m_serverLabel;
    Bound<CCLabelQJ> m_rawLabel;
    Bound<CCLabelQJ> m_titleTTF;
    Bound<CCLabelQJ> m_infoTTF;
    Bound<NineSprite> m_bg1;
    Bound<NineSprite> m_bg2;
    Bound<Button> m_okBtn;
    // Plain pointers that own nothing: the boxes live as long as the node tree keeps them, and
    // both are null until they are made.
    EditBox* m_serverEditBox = nullptr; // these two are children
    EditBox* m_nameEditBox = nullptr;
    // Held by a counted reference, unlike the edit boxes, so the list stays valid for as long as
    // the popup refers to it.
    CCSafeObject<ListView> m_tabView;
    CCSafeObject<ValueArray> m_suggestArr; // the controller's own
    // Held by value, so the sign cannot outlive the popup.
    WaitSign m_waitInterface;
    float m_fieldX = 0;
};
