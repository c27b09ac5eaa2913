/*
 * Declares the popup with the helpers in the gold mine and the cell for one of them. The popup
 * holds the records and the table, and each cell is filled from one dictionary.
 */
#pragma once

#include "Ext/Bindings.h"
#include "engine/base/ValueArray.h"
#include "engine/base/ValueDict.h"
#include "engine/control/TableViewCell.h"
#include "view/popup/PopupBaseView.h"
#include "view/shapes/TapBeside.h"

class CCLabelQJ;
class CCLabelQJTTF;
class ListView;

/** A friend who has helped, and when. */
class FBHelpRecordCell : public TableViewCell, public LayoutOwner
{
public:
    static FBHelpRecordCell* create(ValueDict* record);
    // Kept apart from init so that a cell can be filled again with another record; the layout must
    // be loaded by then.
    void setData(ValueDict* record);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    bool init(ValueDict* record);

    Bound<CCLabelQJTTF> m_descTxt;
    Bound<CCLabelQJ> m_timeTxt;
};

/** Who has helped in the player's gold mine. */
class FBHelpRecordView : public PopupBaseView, public LayoutOwner, public TapBeside
{
public:
    static FBHelpRecordView* create();

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    bool init() override;
    void getServerData(ValueDict* params);

    // Created empty, so the table can count it before the reply comes.
    CCSafeObject<ValueArray> m_records = ValueArray::create(); // with "name" and "time"
    CCSafeObject<ListView> m_table;
    Bound<Node> m_infoList;
    Bound<Node> m_viewBg;
    Bound<CCLabelQJ> m_rewardTitle;
    Bound<CCLabelQJ> m_tip;
};
