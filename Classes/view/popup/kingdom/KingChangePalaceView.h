#pragma once

#include "Ext/Bindings.h"
#include "engine/control/TableViewCell.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"

#include <string>

class Button;
class ListView;
class NineSprite;
class Sprite;

/** A palace with its tower, as large as the list. */
class PalaceIconCell : public TableViewCell
{
public:
    static PalaceIconCell* create(const std::string& look);
    void setData(const std::string& look);

private:
    bool init(const std::string& look);
};

/** The king rebuilds the palace: he leafs through its looks and takes the one in view. */
class KingChangePalaceView : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    /** With the look that the palace has. */
    static KingChangePalaceView* create(const std::string& look);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchMoved(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool init(const std::string& look);
    void usePalaceSheets();
    void fitWindow(const Node* root);
    void refreshView();
    void setButtonState(int offsetX);
    void onResetPicClick(RefObject* sender, unsigned event);
    void callBackSuccess(RefObject* result);

    std::string m_look;
    int m_selected = 0;
    int m_dragOrigin = 0; // the list's offset when the finger began to move it
    CCSafeObject<ListView> m_table;
    Bound<Node> m_viewBg;
    Bound<Sprite> m_leftBg;
    Bound<Sprite> m_rightBg;
    Bound<Node> m_scrollContainer;
    Bound<Node> m_bottomNode;
    Bound<Button> m_resetPicBtn;
    Bound<NineSprite> m_picCover;
};
