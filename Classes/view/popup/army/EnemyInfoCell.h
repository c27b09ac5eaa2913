#pragma once

#include "Ext/Bindings.h"
#include "engine/control/TableViewCell.h"

class Button;
class CCLabelQJ;
class EnemyInfo;
class NineSprite;
class SystemLabel;
class ZVHeadImgNode;

/** A march in the watch tower's list, known by its place there: who comes, and when if the tower can tell. */
class EnemyInfoCell : public TableViewCell, public LayoutOwner
{
public:
    static EnemyInfoCell* create(int index, int buildKey);
    void setData(int index, int buildKey);
    /** Opens the march's details. */
    void cellTouchEnded();

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

private:
    bool init(int index, int buildKey);
    /** Null when the list has become shorter. */
    const EnemyInfo* getEnemy() const;
    void showSender(const EnemyInfo& enemy);
    void showKind(const EnemyInfo& enemy);

    void onEnterFrame(float seconds);
    void showWithoutTime(const EnemyInfo& enemy);
    void showMarch(const EnemyInfo& enemy, int secondsLeft);
    void showRally(int secondsLeft);

    void onClickWatchBtn(RefObject* sender, unsigned event);
    void onMoreClick(RefObject* sender, unsigned event);

    int m_index = 0;
    int m_buildKey = 0;
    int m_type = 0;
    int m_marchTime = 0; // seconds, as the next two
    double m_gatherTime = 0;
    double m_arrivalTime = 0;
    // As the layout has them, for a row that is used again
    float m_usualNameY = 0;
    Color3B m_usualKindColor;

    CCSafeObject<ZVHeadImgNode> m_headImgNode;
    Bound<Node> m_mainNode;
    Bound<Button> m_watchBtn;
    Bound<Node> m_picNode;
    Bound<SystemLabel> m_nameLabel;
    Bound<CCLabelQJ> m_timeLabel; // the kind of march; a rally's date
    // One bar
    Bound<Node> m_node1;
    Bound<NineSprite> m_bar;
    Bound<CCLabelQJ> m_barLabel;
    // A rally's two: 0 while it gathers, 1 on its way
    Bound<Node> m_node2;
    Bound<CCLabelQJ> m_titleLabel0;
    Bound<CCLabelQJ> m_titleLabel1;
    Bound<NineSprite> m_bar0;
    Bound<NineSprite> m_bar1;
    Bound<CCLabelQJ> m_barLabel0;
    Bound<CCLabelQJ> m_barLabel1;
};
