#pragma once

#include "Ext/Bindings.h"
#include "engine/control/TableViewCell.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"
#include "view/popup/monsters/HuntMonsterInfo.h"

class Button;
class CCLabelQJ;
class ListView;
class Sprite;

/** The card of one level. */
class HuntMonsterItem : public TableViewCell, public LayoutOwner
{
public:
    static HuntMonsterItem* create();
    void setData(const HuntMonsterInfo& info);
    void setMainScale(float scale) { m_mainNode->setScale(scale); }

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    bool init() override;

    Bound<CCLabelQJ> m_levelLabel;
    Bound<CCLabelQJ> m_nameLabel;
    Bound<CCLabelQJ> m_armsLabel;
    Bound<CCLabelQJ> m_tuijianLabel;
    Bound<Node> m_iconNode;
    Bound<Node> m_mainNode;
};

/** Which monsters to hunt: a row of cards that comes to rest with one in the middle, and the way to it. */
class HuntMonsterView : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    static HuntMonsterView* create();
    /** The button, whatever the name. */
    Node* getGuideNode(const std::string& name) override;

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchMoved(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

    inline static float s_cdShowView = 0; // seconds until the city calls for the hunt again

private:
    bool init() override;
    void stretchToWindow();
    void addTable();
    Size sizeOfCell(int cell);
    TableViewCell* fillCell(int cell);
    bool isSpacer(int cell) const { return cell == 0 || cell == levelCount() + 1; }
    int levelCount() const { return static_cast<int>(m_infoList.size()); }
    /** Null without a ladder. */
    const HuntMonsterInfo* getCurrentInfo() const;
    Point getRestingOffset() const { return {-m_curIndex * m_cellSize.width, 0}; }

    void scrollViewDidScroll();
    void scrollEndCallBack(float seconds);
    void updateData();
    void showRewards(const HuntMonsterInfo& info);

    bool inListNode(const Touch* touch);
    bool isTouchForOthers() const;
    void snap(int toTheLeft);
    void stepTo(int index);
    void onBtnLeft(RefObject* sender, unsigned event);
    void onBtnRight(RefObject* sender, unsigned event);
    void onConGoOn(RefObject* sender, unsigned event);
    void callBackMSG(RefObject* notice);

    static constexpr int slotCount = 4;
    Bound<CCLabelQJ> m_tuijian;
    Bound<CCLabelQJ> m_jianyi;
    Bound<CCLabelQJ> m_jisha;
    Bound<Button> m_goto;
    Bound<CCLabelQJ> m_armsLabel[slotCount];
    Bound<Node> m_itemNode[slotCount];
    Bound<Node> m_listNode;
    Bound<Node> m_mainNode;
    Bound<Sprite> m_btnLeft;
    Bound<Sprite> m_btnRight;
    Bound<Sprite> m_moveBar;
    CCSafeObject<ListView> m_tableView;
    CCSafeObject<Sprite> m_loadingSprite; // shows while a monster is looked for

    std::vector<HuntMonsterInfo> m_infoList;
    Size m_cellSize;
    int m_curIndex = 0;          // of the level in the middle
    float m_startOffsetX = 9999; // where the row was when the finger landed
    bool m_isMoving = false;
    bool m_touchInList = false;
};
