#pragma once

#include "Ext/Bindings.h"
#include "engine/base/WeakNode.h"
#include "engine/input/TouchDelegate.h"

#include <string>

class CCLabelQJ;
class NineSprite;
class Sprite;

/**
 * One condition of a build, upgrade, research or unlock: what is needed, whether the player has it, and a
 * button that leads to the remedy. The owner places the rows in its list and builds them anew on
 * "msg_refreash_build_upgrade".
 */
class UpgradeCell : public Node, public TouchDelegate, public LayoutOwner
{
public:
    static constexpr const char* rowsChanged = "msg_build_cell";

    enum Kind
    {
        resource = 0, // id: its type, value: the amount
        item = 1,     // id, count
        building = 2, // the type plus the level, 0
        queue = 3,    // 3, the id of a busy queue
        research = 5, // id, level
        dragonBuilding = 6,
        dragonQueue = 7,
        gold = 10
    };
    enum OwnerType
    {
        buildingOwner = 0,
        researchOwner = 1
    };

    static UpgradeCell* create(int type, int itemId, int value, bool researchStyle);

    /**
     * Outside the clip node touches are ignored; without one all are. The owner's id is the building key, or
     * the type of a building that does not stand yet.
     */
    void setTouchNode(Node* clipNode, int ownerId, int ownerType);
    /** Of a building that is to be created, for whoever comes back from using resource items. */
    void setCreateBuildInfo(int itemId, int slot);
    /** For narrow lists. */
    void adjustCreateBuildPos();
    void refresh();

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    void onEnter() override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;
    void ccTouchCancelled(Touch* touch, TouchEvent* event) override;

    /** Whether the condition is met. */
    bool m_isOk = true;

private:
    struct Condition;

    bool init(int type, int itemId, int value, bool researchStyle);
    Condition read();
    Condition readBuilding();
    Condition readQueue();
    void showIcon(const std::string& icon);
    void showTexts(const Condition& condition);
    void showButton();
    void showAmounts();
    void showTime();
    void placeTexts();
    void onEnterFrame(float seconds);
    void rectCallBack(RefObject* /*object*/) {}

    void goToBuilding();
    void goToDragonBuilding();
    void askSpeedUp();
    void openResourceItems();

    Bound<Node> m_picNode;
    Bound<CCLabelQJ> m_nameLabel;
    Bound<CCLabelQJ> m_valueLabel;
    Bound<CCLabelQJ> m_value2Label;
    Bound<Sprite> m_yesSprite;
    Bound<Sprite> m_noSprite;
    Bound<NineSprite> m_btn;
    Bound<NineSprite> m_rectPic;
    Bound<Node> m_touchBtn;
    Bound<CCLabelQJ> m_btnLabel;

    int m_type = 0;
    int m_itemId = 0;
    int m_value = 0;
    int m_ownerId = 0;
    int m_ownerType = buildingOwner;
    int m_gotoBuildKey = 0;
    std::string m_createInfo;
    WeakNode m_clipNode;
    int m_enterCount = 0;
    int m_leftTime = 0;
    std::string m_timeTitle;
    bool m_researchStyle = false;
    /** For the texts of a narrow row; 0 in others. */
    float m_narrowWidth = 0;
};

/** A heading between rows. */
class UpgradeTitleCell : public Node, public LayoutOwner
{
public:
    static UpgradeTitleCell* create(const std::string& title);
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    bool init(const std::string& title);

    Bound<CCLabelQJ> m_titleLabel;
};
