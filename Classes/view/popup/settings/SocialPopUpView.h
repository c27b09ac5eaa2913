/*
 * Declares the popup with the outside pages and the row type of its table. The table gives a row
 * nothing but its number, from which the row finds text, icon and link.
 */
#pragma once

#include "Ext/Bindings.h"
#include "engine/control/TableViewCell.h"
#include "view/popup/PopupBaseView.h"

class Button;
class CCLabelQJ;
class ListView;
class NineSprite;

/** A page of the game's community, which the shell opens. */
class SocialBtnCell : public TableViewCell, public LayoutOwner
{
public:
    static SocialBtnCell* create(int kind);
    void setData(int kind);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

private:
    bool init(int kind);
    void onGoBtnClick(RefObject* sender, unsigned event);

    /* Index into the table of pages, set by setData and read when the button is pressed. */
    int m_kind = 0;
    Bound<CCLabelQJ> m_descTxt;
    Bound<Node> m_icon;
    Bound<Button> m_goBtn;
};

/** The game's pages outside the game. */
class SocialPopUpView : public PopupBaseView, public LayoutOwner
{
public:
    static SocialPopUpView* create();

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    bool init() override;

    Bound<NineSprite> m_background;
    Bound<Node> m_infoList;
    /* Made in init inside m_infoList, hence only after the layout has been loaded and that node
       bound. */
    CCSafeObject<ListView> m_table;
};
