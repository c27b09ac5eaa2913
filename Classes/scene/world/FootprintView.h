#pragma once

#include "engine/control/ControlEvent.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"

#include <vector>

class Button;
class DynamicTiledMap;
class WorldCityInfo;

/**
 * Places something on the world map: the player drags its footprint, and the tiles below turn green or red.
 * At the edge of the screen the footprint rests and the map comes to it. The footprint holds the buttons too.
 */
class FootprintView : public PopupBaseView, public TouchDelegate
{
public:
    /** The map's notice that the buildings of an area are drawn, which tells whose ground lies round them. */
    static constexpr const char* groundMarked = "worldMapGroundMarked";

    FootprintView();
    ~FootprintView() override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchMoved(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;
    void ccTouchCancelled(Touch* touch, TouchEvent* event) override;

protected:
    static constexpr Color3B titleColor = {181, 162, 119}; // of the buttons

    bool init() override;

    /** By its lower left corner. What is large covers two by two tiles, else it stands on one. */
    void addFootprint(const Size& size, const Point& position, bool isLarge);
    bool isMoving() const { return m_isMoving; }
    /** Cancel and the other one, on a ground of their own. */
    void addButtons(const Point& cancel, const Point& confirm, const Point& ground, const char* confirmFrame,
                    ControlHandler onConfirm);
    static void setTitle(Button* button, const std::string& title);
    /** Last: places the footprint and marks the tiles. */
    void showMarks();

    virtual bool isCanRelocationTile(const Point& tile) const = 0;
    /** How much room the footprint leaves at the screen's sides. */
    virtual float getSideMargin() const { return 0; }
    virtual void reDraw();
    /** Where a drag leaves it. */
    virtual void settle() {}
    Point getMovePoint() const;
    Point getAnchor() const;

    static DynamicTiledMap* tiledMap();
    /** An empty record where nothing is loaded. */
    static const WorldCityInfo& recordAt(const Point& tile);
    /** Of a tile's middle; (0, 0) without a map. */
    static Point getInLayerPoint(const Point& tile);
    int getTargetIndex() const;

    Node* m_showNode = nullptr; // the footprint
    Button* m_cancelBtn = nullptr;
    Button* m_confirmBtn = nullptr;
    Point m_tilePoint; // its main tile

private:
    static bool isInRelicAndNormalBlock(const std::vector<Point>& tiles);
    void refreshShowNode(bool dragging);
    void endGliding();
    void onAreaLoaded(RefObject* object);
    void onCancelBtnClick(RefObject* sender, unsigned event);

    Node* m_blockNode = nullptr;
    Point m_touchStartPos;
    bool m_isLarge = false;
    bool m_isMoving = false;
    bool m_isGliding = false; // the map, to where the footprint has room
};
