/*
 * Declares the settings panel and the cell it is made of. The panel owns the list and decides
 * which kinds appear; a cell knows only its kind, from which its label, picture and action follow.
 */
#pragma once

#include "Ext/Bindings.h"
#include "engine/control/TableViewCell.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"

#include <vector>

class CCLabelQJ;
class ListView;
class Sprite;

/** An entry of the settings: a picture and what it opens. */
class SettingCell : public TableViewCell, public LayoutOwner, public TouchDelegate
{
public:
    /** In the order of the list. */
    enum Kind
    {
        /* Each value is also the index of a row in the table entries, so a new kind needs its row
           at the same place. */
        account,
        language,
        help,
        pushNotices,
        switches,
        music,
        effects,
        invite,
        search,
        moderators,
        social,
        blocked,
        giftCode,
        forum,
        terms,
        lobi,
        vk,
        microBlog,
        site,
        cafe,
        flag,
        service,
        /* From here to howToPlay the kinds have to stay together: SettingCell::init tests them as
           a range. */
        suggestion,
        serverList,
        battle,
        howToPlay,
        serverSwitch,
        masterServerSwitch,
        /* Has to stay last, as it gives the number of kinds and ends the loop in
           generateShowSetting. */
        kindCount
    };

    static SettingCell* create(int kind);
    void setData(int kind);
    int getKind() const { return m_kind; }
    /** What a finger has to meet. */
    Sprite* getIcon() const { return m_iconBG; }

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool init(int kind);
    void showIcon();
    void touchEvent();
    void toggle(const char* key);

    int m_kind = 0;
    Bound<Sprite> m_iconBG;
    Bound<CCLabelQJ> m_itemName;
    Bound<Node> m_HintNode;
};

/** The settings. */
class SettingPopUpView : public PopupBaseView, public LayoutOwner
{
public:
    static SettingPopUpView* create();

    Node* getGuideNode(const std::string& name) override;
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    void onEnter() override;

private:
    bool init() override;
    void generateShowSetting();
    void onTimer(float seconds);

    Bound<CCLabelQJ> m_Tips;
    Bound<CCLabelQJ> m_timeText;
    Bound<Node> m_listContainer;
    CCSafeObject<ListView> m_table;
    /* The kinds on show, by position in the list; m_table's callbacks read it, so call reloadData
       after a change. */
    std::vector<int> m_kinds;
};
