#pragma once

#include "Ext/Bindings.h"
#include "engine/control/TableViewCell.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"

#include <vector>

class Button;
class CCLabelQJ;
class ListView;
class NineSprite;
class Sprite;

/** A slot of the bag. A tap on its item opens what the item is for. */
class BackpackCell : public TableViewCell, public TouchDelegate
{
public:
    static constexpr int noItem = -1;

    static BackpackCell* create(int itemId);
    bool init() override;
    void setData(int itemId);

    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    void openItem();

    int m_itemId = noItem;
    Sprite* m_frame = nullptr; // children
    Node* m_countBadge = nullptr;
    CCLabelQJ* m_countLabel = nullptr;
};

/** The player's items, by kind. */
class BackpackView : public PopupBaseView, public LayoutOwner
{
public:
    enum Tab
    {
        war = 1,
        speedUps = 2,
        resources = 3,
        others = 4
    };

    /** The kind of store changes nothing. */
    static BackpackView* create(int storeType, int tab);
    ~BackpackView() override;
    void showList(bool show);
    void updateInfo();
    void refreashData(RefObject* object);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

private:
    bool init(int tab);
    void selectTab(int tab);
    void onClickWarBtn(RefObject* sender, unsigned event);
    void onClickSpdBtn(RefObject* sender, unsigned event);
    void onClickResBtn(RefObject* sender, unsigned event);
    void onClickOthBtn(RefObject* sender, unsigned event);

    Bound<Button> m_warBtn;
    Bound<Button> m_spdBtn;
    Bound<Button> m_resBtn;
    Bound<Button> m_othBtn;
    Bound<CCLabelQJ> m_titleLabel;
    Bound<CCLabelQJ> m_msgLabel;
    Bound<Node> m_infoList;
    Bound<NineSprite> m_buildBG;
    int m_tab = war;
    std::vector<int> m_shown; // item ids, and `noItem` for empty slots
    int m_minimumSlots = 0;   // that fill the screen
    CCSafeObject<ListView> m_table;
};
