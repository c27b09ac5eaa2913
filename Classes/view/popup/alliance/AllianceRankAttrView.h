/*
 * Declares a popup with the table of alliance rights, and the row from which its tablet form is
 * built.
 */
#pragma once

#include "Ext/Bindings.h"
#include "view/popup/PopupBaseView.h"

#include <array>

class CCLabelQJ;

/** What each rank may do. */
class AllianceRankAttrView : public PopupBaseView, public LayoutOwner
{
public:
    /* Sizes both m_txt and the table of names; with fewer names there, the rest would be null
       pointers. */
    static constexpr int shownRights = 24;

    static AllianceRankAttrView* create();

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    void onExit() override;

private:
    bool init() override;
    void layOut();
    void addMarks();
    void layOutPad();
    /* The height is positive, although the rows run downwards from the table's origin; addNote()
       takes and returns a negative y. */
    static void addLines(Node* table, float height);
    static float addNote(Node* table, float y);

    Bound<Node> m_listContainer;
    Bound<Node> m_rankNode;
    Bound<Node> m_scrollNode;
    Bound<Node> m_scrollBg;
    Bound<Node> m_viewBg;
    Bound<CCLabelQJ> m_titleTxt;
    std::array<Bound<CCLabelQJ>, 5> m_rankTxt;
    Bound<CCLabelQJ> m_tip;
    std::array<Bound<CCLabelQJ>, shownRights> m_txt;
};

/** A right on a large tablet, or the heading above them. */
class AllRankAttrCellHd : public Node
{
public:
    /* One before the first right, so that a single loop covers the heading and the rights. */
    static constexpr int heading = -1;

    static AllRankAttrCellHd* create(int index);

private:
    bool init(int index);
    void addIcon(const std::string& picture, int column, float scale);
};
