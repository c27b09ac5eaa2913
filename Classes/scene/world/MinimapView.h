#pragma once

#include "Ext/ITouchDelegate.h"
#include "engine/input/TouchDelegate.h"
#include "model/WorldActivityInfo.h"
#include "view/popup/PopupBaseView.h"

#include <array>
#include <map>

class CCLabelQJ;
class ServerListInfo;
class Sprite;
class SpriteBatch;
class ZVViewport;

/** The tiles that the minimap marks. */
class MinimapInfo : public RefObject
{
public:
    enum Place
    {
        memberCity = 1,
        territoryBuilding = 2
    };

    static MinimapInfo* create();
    bool init() { return true; }

    int selfIndex = 0;
    int leaderIndex = 0; // -1 once it is known that there is none
    std::map<int, Place> memberIndexes;
};

/**
 * A whole kingdom in small, among its neighbours. A tap takes the world map to that place, and four arrows
 * lead to the next kingdoms. Points are in the space of the map layer unless they are said to be the
 * screen's.
 */
class MinimapView : public PopupBaseView, public ITouchDelegate, public TouchDelegate
{
public:
    /** On the grid of kingdoms, which lies at a slant: right is up and to the right on the screen. */
    enum class Direction
    {
        none = 0,
        right = 1,
        down = 2,
        up = 3,
        left = 4
    };
    enum class Marker
    {
        ownCity = 0,
        leader = 1,
        member = 2,
        relic = 3,
        territory = 4
    };

    // Of the view's children
    static constexpr int titleTag = 9999;
    static constexpr int legendTag = 10000;

    static MinimapView* create(int kingdomId);
    ~MinimapView() override;
    /** Another kingdom than the player's own is then shown on the world map. */
    void closeSelf();

    HudModes hudModes() const override { return {.opened = HudModes::minimap}; }
    void onEnter() override;
    void onExit() override;
    /** Counts down to the fight for the throne, or to its end. */
    void update(float seconds) override;

    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchMoved(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;
    using ITouchDelegate::onSingleTouchEnd;
    void onSingleTouchEnd(const Point& point) override;

private:
    /** What leads to a neighbouring kingdom. */
    struct Signpost
    {
        CCSafeObject<Sprite> arrow;
        CCSafeObject<Sprite> background;
        CCSafeObject<CCLabelQJ> label;
        int kingdomId = 0;
    };
    /** A line of the settings panel. */
    struct Switch
    {
        /** Only while the panel is open. */
        bool takes(Touch* touch) const;

        CCSafeObject<Sprite> button;
        CCSafeObject<Node> touchArea;
        CCSafeObject<Sprite> forbidden; // crosses it out
    };

    // Of the children of the settings panel. A switch has three: button, icon and cross.
    static constexpr int settingBackgroundTag = 1;
    static constexpr int resourceSwitchTag = 2;
    static constexpr int memberSwitchTag = 6;
    static constexpr int lastSettingTag = 8;

    // What is built: MinimapView.cpp
    bool init(int kingdomId);
    void createLayers();
    void createViewport();
    void createSignposts();
    void createSettingPanel();
    Switch addSwitch(const char* icon, const Point& position, const Size& touchSize, int firstTag);
    void addTitle();
    /** Both hang from that height of the title bar; the first tells where it ends. */
    int addKingLine(const ServerListInfo& kingdom, int top);
    void addActivityLine(int top);
    void addLegend();
    void addRelic();
    void loadingIconRun();
    void loadingIconStopRun();
    bool showsHome() const;
    static bool isInside(Node* node, Touch* touch);

    // The kingdoms, and the ways across them: MinimapNavigation.cpp
    Point getPointByTile(const Point& tile) const;
    Point getPointByIndex(int index) const;
    /** The tile there; it may be off the map. */
    Point getWorldPointByPoint(const Point& point) const;
    /** Where the map layer stands when the point is in the middle of the screen. */
    Point centring(const Point& point) const;
    Signpost& signpost(Direction direction);
    void initMap();
    Node* addMapTile(const Point& position, int index);
    void addEdge(int dx, int dy);
    void getCurrentServerData();
    void orderPictures();
    void nameNeighbour(Direction direction, const ServerListInfo& kingdom);
    void showSelfCity();
    void jumpTo(const Point& tile, const Point& arrowPoint);
    void moveBack();
    bool isTravelling() const;
    void doClickGoToServerBtn(Direction direction);
    /** The neighbour's name. */
    std::string getGoToServerData(Direction direction);
    void moveMapWithAnimation();
    void addExtraMap(Direction direction);
    void removeExtraMap();
    void refreshMinimapView();
    void clickServerBtn();
    void doClickServerBtn(float seconds);

    // What lies over the kingdom: MinimapOverlays.cpp
    void addCity(int index, Marker kind);
    void getData();
    void onMemberDataBack(RefObject* params);
    void showAllianceMember();
    void doClickShowMember();
    void setAllianceMemeberVisible(bool visible);
    void scaleBack();
    void scrollToResources(Handler<> arrived);
    void showResourceCallBack();
    void openResourceAnimationBack();
    void clickResourceBtn();
    void showResource(bool animate);
    void resourceCaption(const char* textId, const Point& position, int level, bool fades);
    void hideResource();
    void showFirstOpenGuide(float seconds);
    void showSettingNode();
    void resetSettingNode();
    bool isSettingOpen() const;
    void onShowMarkLine(RefObject* = nullptr);
    void onGoToMarkPt(const Point& point);
    void showLegendEffect();
    void endShowLegendEffect();

    CCSafeObject<ZVViewport> m_viewPort;
    CCSafeObject<Node> m_mapNode;
    // In the map layer, from the bottom up
    CCSafeObject<SpriteBatch> m_tileBatch;
    CCSafeObject<SpriteBatch> m_edgeBatch;
    CCSafeObject<Node> m_arrowNode;
    CCSafeObject<SpriteBatch> m_beltBatch;
    CCSafeObject<Node> m_resourceFrameNode;
    CCSafeObject<Node> m_resourceTextNode;
    CCSafeObject<SpriteBatch> m_cityBatch; // a marker's tag is its tile
    CCSafeObject<Node> m_markLayer;
    CCSafeObject<Node> m_markLineNode; // takes the touches of the rally flag
    CCSafeObject<Node> m_selfCityMarker;
    std::array<Signpost, 4> m_signposts;

    // Fixed on the screen
    CCSafeObject<Node> m_titleNode;
    CCSafeObject<CCLabelQJ> m_titleLabel;
    CCSafeObject<CCLabelQJ> m_countdownLabel;
    WorldActivityState m_shownThrone = WorldActivityState::none; // by the title bar
    CCSafeObject<Sprite> m_backBtn;
    CCSafeObject<Sprite> m_serverListBtn;
    CCSafeObject<Sprite> m_loadingIcon;
    CCSafeObject<Node> m_settingNode;
    CCSafeObject<Sprite> m_settingBtn;
    Switch m_memberSwitch; // empty without an alliance
    Switch m_resourceSwitch;

    CCSafeObject<MinimapInfo> m_minimapInfo;
    int m_serverId = 0; // the kingdom on show
    Point m_center;     // of that kingdom
    Direction m_gotoDirection = Direction::none;
    bool m_showMembers = true;
    bool m_canClickServer = true;
    bool m_settingShown = false; // the panel is opening or closing
    bool m_leftForTile = false;  // the world map has been sent to a tile
};
