#pragma once

#include "Ext/ITouchDelegate.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"

#include <set>
#include <vector>

class ServerListInfo;
class Sprite;
class SpriteBatch;
class ZVViewport;

/**
 * The map of all kingdoms, joined by paths. It fills over several frames, from the player's own outward. A
 * tap on one opens it on the world map.
 */
class ServerListPopUpView : public PopupBaseView, public ITouchDelegate, public TouchDelegate
{
public:
    static ServerListPopUpView* create();

    HudModes hudModes() const override { return {.opened = HudModes::minimap, .back = HudModes::minimap}; }
    void onEnter() override;
    void onExit() override;
    void update(float seconds) override;

    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;
    using ITouchDelegate::onSingleTouchEnd;
    void onSingleTouchEnd(const Point& point) override;

private:
    /** Of the grid, counted from 1. */
    struct Cell
    {
        int x;
        int y;
    };

    bool init() override;
    void addTitle();
    void showBG();
    void doWhenDataBack(RefObject* = nullptr);
    void createViewport();
    void queueKingdoms();

    void refreshServerList(int count);
    void addServerCell(const ServerListInfo& kingdom);
    void addBanner(const ServerListInfo& kingdom, const Sprite* picture);
    void addLines();
    void addPath(int fromIndex, const Cell& to, bool isUpward);

    static Point getRealPt(const Cell& cell);
    static int getIndexByPt(const Cell& cell, int columns);
    Cell getPointByIndex(int index) const;
    /** Where the container stands when that point of it is in the middle of the screen. */
    Point centring(const Point& point) const;
    void gotoWorld();

    CCSafeObject<Node> m_container;
    // In it, from the bottom up
    CCSafeObject<SpriteBatch> m_backgroundBatch;
    CCSafeObject<SpriteBatch> m_pathBatch;
    CCSafeObject<SpriteBatch> m_poleBatch;
    CCSafeObject<Node> m_bannerNode;
    CCSafeObject<SpriteBatch> m_kingdomBatch; // a picture's tag is its kingdom
    CCSafeObject<Node> m_labelNode;
    CCSafeObject<Node> m_homeMarkNode;

    CCSafeObject<ZVViewport> m_viewPort; // from the first list on
    CCSafeObject<Sprite> m_backSprite;

    int m_columns = 10; // the ground is a square of so many
    std::set<int> m_drawnCells;
    std::vector<int> m_pendingIds; // the last is drawn first
    int m_drawnCount = 0;
    int m_selectedId = -1;
};
