/*
 * Declares the popup that lists the king's gifts and the row for one of them. The view holds the
 * finished texts, and its list makes rows from them by index.
 */
#pragma once

#include "Ext/Bindings.h"
#include "engine/control/TableViewCell.h"
#include "view/popup/PopupBaseView.h"

#include <string>
#include <vector>

class Button;
class CCLabelQJ;
class CCLabelQJTTF;
class ListView;
class NineSprite;
class ValueDict;

/** One gift that was given. */
class KingsGiftHistoryCell : public TableViewCell, public LayoutOwner
{
public:
    static KingsGiftHistoryCell* create(const std::string& content, const std::string& time);
    void setData(const std::string& content, const std::string& time);
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    bool init(const std::string& content, const std::string& time);

    Bound<NineSprite> m_cellBg;
    /* A part of the row's layout that a gift does not need; init hides it. */
    Bound<Node> m_node2;
    Bound<CCLabelQJTTF> m_contentTxt;
    Bound<CCLabelQJ> m_timeTxt;
};

/** Who has had which gift of the king. It lies in the layout of the throne's own history. */
class GiftGiveHistoryView : public PopupBaseView, public LayoutOwner
{
public:
    static GiftGiveHistoryView* create();
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    /* Both strings are ready to show, so rows need no further look at the server's reply. */
    struct Entry
    {
        std::string text;
        std::string time;
    };

    bool init() override;
    void getDataBack(ValueDict* reply);

    std::vector<Entry> m_entries;
    /* Holds the text of whichever row was measured last; it serves only to find row heights. */
    CCSafeObject<CCLabelQJTTF> m_measure;
    CCSafeObject<ListView> m_table;
    Bound<Node> m_listNode;
    Bound<CCLabelQJ> m_titleText;
    /* Of the four members from here on, only m_historyNode stays visible after init. */
    Bound<Node> m_infoNode;
    Bound<Node> m_historyNode;
    Bound<Button> m_historyBtn;
    Bound<Button> m_infoBtn;
};
