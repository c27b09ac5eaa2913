#pragma once

#include "scene/world/FootprintView.h"

class CCLabelQJ;
class ValueDict;

enum class MoveCityType
{
    city = 0,
    item = 1
};

/**
 * Chooses the place for the player's city or for an item: he drags its footprint over the map, whose tiles
 * below it turn green or red. It appears where the screen was last touched.
 */
class MoveCityPopUpView : public FootprintView
{
public:
    /** The item is one to be placed, or the skill that moves the city for win points; else 0. */
    static MoveCityPopUpView* create(MoveCityType type, int itemId);
    MoveCityPopUpView();
    ~MoveCityPopUpView() override;
    /** A newcomer may change the kingdom, but has to keep away from the throne. */
    static bool isNewcomer();

    /** The move answers the invitation that `AllianceManager` keeps, whatever the argument. */
    void addMailUid(const std::string& uid);
    /** To the leader or into the territory, with the alliance's item. */
    void setAlMoveType(int type);

    bool paysAtOnce() const override { return true; }
    void onEnter() override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchMoved(Touch* touch, TouchEvent* event) override;

protected:
    using FootprintView::init;
    bool init(MoveCityType type, int itemId);
    virtual void onMoveCityClick(RefObject* sender, unsigned event);
    void doClick(RefObject* = nullptr);
    // Both get the keys of `WorldMapView::afterCityMove`.
    virtual void doWhenHasItem(ValueDict* move);
    virtual void doWhenUseMoney(ValueDict* move);
    /** Buys the item, then uses it. */
    void onUseTool();

private:
    // What is placed
    bool placesItem() const;
    int getTileCount() const { return placesItem() ? 1 : 2; }
    int getFreeMoveItemId() const;
    int getMoveItemId() const;
    int getItemNum() const;
    bool checkCanUseWinPoint() const;

    // The footprint
    void createCitySprite();
    void addCastle();
    void createButton();
    void showCost();
    void setCost(const std::string& icon, int iconSize, const std::string& amount);

    // Its place
    bool isCanRelocationTile(const Point& tile) const override;
    bool isTooNearThrone() const;

    // Paying
    void confirmMove();
    void confirmBuy();
    void useTool();
    void purchaseEnded(RefObject* itemId);

    int m_moveType = 0; // the city, or one of the kinds of items
    int m_itemId = 0;
    int m_alMoveType = 0;
    std::string m_mailUid;

    CCLabelQJ* m_moveLabel = nullptr;
    Node* m_costIconNode = nullptr;
    CCLabelQJ* m_costLabel = nullptr;

    bool m_touchLocked = false;    // from the purchase of the item until its use
    bool m_hasRefusedDrag = false; // of a move to the leader, whose place is fixed
};
