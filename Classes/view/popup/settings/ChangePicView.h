/*
 * Declares a portrait cell and the popup that lists such cells. They are joined by the clicked
 * notice rather than by pointers: a cell posts its portrait's name, and the cells and the view
 * each react to it by themselves.
 */
#pragma once

#include "Ext/Bindings.h"
#include "engine/control/TableViewCell.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"
#include "view/shapes/TapBeside.h"

#include <string>

class Button;
class CCLabelQJ;
class ListView;
class Sprite;

/** A portrait to take. */
class ChangePicCell : public TableViewCell, public LayoutOwner, public TouchDelegate
{
public:
    /** With the portrait's name: a notice that it was tapped. */
    static constexpr const char* clicked = "on_pic_click";

    static ChangePicCell* create(const std::string& portrait);
    // May be called again: the old picture is removed before the new one is added.
    void setData(const std::string& portrait);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool init(const std::string& portrait);
    void clickHead(RefObject* portrait);

    std::string m_portrait;
    Bound<Node> m_head;
    Bound<Node> m_selectNode;
    Bound<Node> m_clickNode;
    // Replaced by each setData, which removes the sprite it pointed to.
    Sprite* m_picture = nullptr; // a child of m_head
};

/** Chooses the player's portrait. */
class ChangePicView : public PopupBaseView, public LayoutOwner, public TapBeside
{
public:
    static ChangePicView* create();

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

private:
    bool init() override;
    void onPicClick(RefObject* portrait);
    void onChangeClick(RefObject* sender, unsigned event);
    void take();

    // The name without its extension. It stays empty until a cell is tapped, even though the
    // present portrait is already marked.
    std::string m_selected;
    Bound<Node> m_listContainer;
    Bound<CCLabelQJ> m_titleText;
    Bound<Button> m_changeBtn;
    Bound<Node> m_viewBg;
    CCSafeObject<ListView> m_table;
};
