#pragma once

#include "Ext/Bindings.h"
#include "engine/control/TableViewCell.h"
#include "engine/input/TouchDelegate.h"
#include "model/TrainDragonInfo.h"

#include <vector>

class CCLabelQJ;
class ListView;
class NineSprite;
class Sprite;

/** A dragon that may go with the march. A tap on its box takes it along, or leaves it at home again. */
class DragonCell : public TableViewCell, public LayoutOwner, public TouchDelegate
{
public:
    static DragonCell* create(const TrainDragonInfo& info, int index);
    void updateCell(const TrainDragonInfo& info, int index);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool init(const TrainDragonInfo& info, int index);
    void showSelection();
    void showPortrait();

    TrainDragonInfo m_dragonInfo;
    bool m_isSelected = false;
    Bound<Node> m_picNode;
    Bound<CCLabelQJ> m_nameLabel;
    Bound<CCLabelQJ> m_hpText;
    Bound<CCLabelQJ> m_energyText;
    Bound<CCLabelQJ> m_levelText;
    Bound<NineSprite> m_hpBar;
    Bound<NineSprite> m_energyBar;
    Bound<Sprite> m_leftSp;
    Bound<Sprite> m_rightSp;
    Bound<Sprite> m_battleSpr;
    Bound<Sprite> m_restSpr;
    Bound<Sprite> m_selectSpr;
    Bound<Node> m_selectTouchNode;
    Bound<CCLabelQJ> m_tipLabel;
};

/** The strip of dragons in the march's popup, one at a time; the selected one comes first. */
class BattleViewOfDragon : public Node
{
public:
    static BattleViewOfDragon* create();
    /** Those that are at home and alive. */
    static int countFreeDragons();

private:
    bool init() override;
    TableViewCell* tableCellAtIndex(int index);
    void updateInfo(RefObject* sender);
    void setSelectPosition();

    CCSafeObject<ListView> m_tableView;
    std::vector<TrainDragonInfo> m_dragons;
};
