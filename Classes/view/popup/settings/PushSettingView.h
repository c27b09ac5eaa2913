#pragma once

#include "Ext/Bindings.h"
#include "engine/control/TableViewCell.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"

#include <vector>

class CCLabelQJ;
class ListView;
class PushSettingInfo;
class Sprite;
class ValueDict;

/** A kind of notice, with its switch. */
class PushCell : public TableViewCell, public LayoutOwner, public TouchDelegate
{
public:
    static PushCell* create(int type);
    void setData(int type);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool init(int type);
    void refreshView();
    void onChanged(ValueDict* params);
    bool change(Touch* touch);

    int m_type = 0;
    CCSafeObject<PushSettingInfo> m_info; // the global one, changed in place, until new log-in data come
    Bound<CCLabelQJ> m_TitleText;
    Bound<CCLabelQJ> m_desText;
    Bound<Sprite> m_touchBtnBg;
    Bound<Sprite> m_touchBtn1;
    Bound<Sprite> m_soundOnSpr;
    Bound<Sprite> m_soundOffSpr;
};

/** Which notices the device shows while the game is closed. */
class PushSettingView : public PopupBaseView, public LayoutOwner
{
public:
    static PushSettingView* create();

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    bool init() override;
    void setDataList();
    void onDataRenewed(RefObject* nothing);

    Bound<Node> m_listContainer;
    CCSafeObject<ListView> m_table;
    std::vector<int> m_types;
};
