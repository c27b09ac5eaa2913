#pragma once

#include "Ext/Bindings.h"
#include "engine/control/TableViewCell.h"
#include "view/popup/PopupBaseView.h"

#include <vector>

class CCLabelQJ;
class ListView;
class NineSprite;
class Sprite;
class ValueArray;

/** A kind of lasting effect and the time that is left of it. Its type is one less than the "type2" of its
 * items.
 */
class ItemStatusTypeCell : public CCAniNode, public LayoutOwner
{
public:
    static ItemStatusTypeCell* create(int rowType);
    void setType(int rowType);
    int getType() const { return m_type; }
    void freshData();

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    void onEnter() override;

private:
    bool init(int rowType);
    void showIcon();
    void addBarParticles();
    void arrange();
    void startTick();
    void updateTime(float seconds);
    void resetTime(RefObject* type2);

    int m_type = 0;
    int m_leftTime = 0;                // seconds
    CCSafeObject<Node> m_barParticles; // at the end of the bar
    Bound<Node> m_receiveGlow;
    Bound<CCLabelQJ> m_nameTxt;
    Bound<CCLabelQJ> m_descTxt;
    Bound<CCLabelQJ> m_timeTxt;
    Bound<Node> m_iconNode;
    Bound<Node> m_barNode;
    Bound<Sprite> m_sprArrow;
    Bound<NineSprite> m_progress;
    Bound<NineSprite> m_cellBG;
    Bound<Node> m_clickNode;
    Bound<Node> m_mainNode;
    Bound<Sprite> m_barRight;
};

/** The list's row around it. */
class NewItemStatusTypeCell : public TableViewCell
{
public:
    static NewItemStatusTypeCell* create(int rowType);
    void setData(int rowType);
    int getType() const { return m_row->getType(); }

private:
    bool init(int rowType);

    ItemStatusTypeCell* m_row = nullptr; // a child
};

/** The kinds of lasting effects that the player's items can have, and those at work. A tap leads to the
 * items. */
class ItemStatusView : public PopupBaseView, public LayoutOwner
{
public:
    static ItemStatusView* create();
    /** The items of a kind that the player may use, the best one first. */
    static ValueArray* getTypeArray(int type2);
    void onEnterUpdate();
    void updateInfo(RefObject* result);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    void onEnter() override;

private:
    bool init() override;
    void openItems(int rowType);

    Bound<NineSprite> m_viewBg;
    Bound<Node> m_infoList;
    CCSafeObject<ListView> m_table;
    std::vector<int> m_rows; // their types
};
