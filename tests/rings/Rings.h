#pragma once

#include "kit/OnMap.h"
#include "kit/Shown.h"
#include "kit/Told.h"

#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/ZVViewport.h"
#include "Net/LogInData.h"
#include "controller/FunBuildController.h"
#include "controller/LocalController.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "model/GlobalData.h"
#include "scene/world/NewBaseTileInfo.h"

/** On the map, with words for the ring round a tile. */
class Rings : public OnMap
{
protected:
    static PlayerInfo& player() { return GlobalData::shared()->playerInfo; }
    static NewBaseTileInfo* ring() { return findIn<NewBaseTileInfo>(map()->m_ringLayer); }
    template <class Panel>
    static Panel* panel()
    {
        return findIn<Panel>(map()->m_infoPopupLayer);
    }

    /** In place of the one that is open; without a finger, which is quicker. */
    void openRing(const Point& place)
    {
        map()->onCloseTilePopup();
        map()->openTilePanel(at(place));
        pass(300ms);
    }
    /** The places that show, each with its button's state: "2:0 3:1". */
    static std::string buttons()
    {
        std::string shown;
        for (unsigned place = 1; ring() && place <= NewBaseTileInfo::placeCount; ++place)
        {
            if (ring()->getButton(place)->isVisibleInTree())
                shown += (shown.empty() ? "" : " ") + std::to_string(place) + ":" +
                         std::to_string(ring()->getButtonState(place));
        }
        return shown;
    }
    /** Scrolls the map, and the ring with it, when the display may cover the button. */
    void bringIntoTheOpen(const Node* button)
    {
        const Size window = Director::shared()->getWinSize();
        const Rect open(window.width * 0.18f, window.height * 0.31f, window.width * 0.64f,
                        window.height * 0.4f);
        const Point place = middleOf(button);
        if (open.containsPoint(place))
            return;
        const Point way = Point(window.width, window.height) / 2 - place;
        map()->m_viewPort->scrollBy(-way / map()->getScale(), nullptr, 0.3f);
        pass(500ms);
    }
    void choose(TileButtonState state)
    {
        for (unsigned place = 1; ring() && place <= NewBaseTileInfo::placeCount; ++place)
        {
            if (ring()->getButtonState(place) != state)
                continue;
            bringIntoTheOpen(ring()->getButton(place));
            if (!ring()) // it went while the map moved
                break;
            touch(ring()->getButton(place));
            return pass(300ms);
        }
        ADD_FAILURE() << "no button " << state << " among " << buttons();
    }

    /** The city gets a shield for two hours. */
    void shieldCity()
    {
        Server::changesPlayer(R"({"effectState": {"500000": "${now+7200000}"}})");
        LogInData::shared()->renew();
        pass(1s);
    }
    /** Whether the dialog on top says that. */
    static bool asks(const std::string& question)
    {
        auto* dialog = dynamic_cast<YesNoDialog*>(top());
        return std::ranges::any_of(findAll<SystemLabel>(dialog),
                                   [&](SystemLabel* label) { return label->getString() == question; });
    }
    void sayYesTo(const std::string& question)
    {
        ASSERT_TRUE(asks(question)) << question;
        sayYes(300ms);
    }

    /** In the records only. */
    void setBuilding(int type, int level)
    {
        meansToDiffer();
        FunBuildController* city = FunBuildController::getInstance();
        const int known = city->getMaxLvBuildByType(type);
        FunBuildInfo& building = GlobalData::shared()->buildingMap[known != 0 ? known : type * 1000 + 1];
        building.type = type;
        building.level = level;
    }
    /** A march of the player that stays on the tile for an hour. */
    MarchInfo& station(const std::string& uuid, const Point& place, WorldCityType kind)
    {
        MarchInfo& march = world->marchInfo[uuid];
        march.uuid = uuid;
        march.marchTag = world->getMarchTag();
        march.serverId = player().serverId;
        march.ownerType = WorldRelation::own;
        march.stateType = MarchState::staying;
        march.targetType = kind;
        march.startPointIndex = static_cast<int>(at(ownCity));
        march.endPointIndex = static_cast<int>(at(place));
        march.startTime = world->getTime();
        march.endTime = world->getTime() + 3600000;
        world->selfMarchByTile[at(place)] = uuid;
        return march;
    }
    /** Gives the tile an owner, as the server's data would. */
    void occupy(const Point& place, WorldCityType kind, WorldRelation relation)
    {
        const std::string name = relation == WorldRelation::own ? player().name : "Rex";
        tile(place).cityType = kind;
        tile(place).ownerName = name;
        world->playerTileInfo[name].relation = relation;
    }
};
