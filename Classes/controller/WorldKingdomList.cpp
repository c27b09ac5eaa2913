/*
 * Asks the server for all kingdoms and turns the answer into serverList. Each entry is read into a
 * ServerListInfo and given a cell on a square spiral, in the order the server sent them, so that
 * order alone decides where a kingdom lies and which picture it gets.
 */
#include "controller/WorldController.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/Everyday.h"
#include "Net/command/CrossServerCommands.h"
#include "engine/base/Log.h"
#include "model/GlobalData.h"

#include <cmath>

// The list of all kingdoms.

namespace
{
constexpr int pictureCount = 6;

/** Walks the cells of the list's map, outward from the one left of its centre. */
class Spiral
{
public:
    explicit Spiral(int kingdoms) : m_centre(centreFor(kingdoms)), m_x(m_centre - 1), m_y(m_centre) {}

    void place(ServerListInfo& kingdom) const
    {
        kingdom.x = m_x;
        kingdom.y = m_y;
        // Neighbours differ by 1 sideways, 2 up or down and 1 or 3 diagonally, none of them a
        // multiple of 6.
        const int pattern = 2 * (m_centre - m_y) + (m_centre - m_x) + 3; // no two neighbours look alike
        // The pattern turns negative on one side of the centre, where % alone would give a
        // negative remainder: -1 becomes 5 and so picture 6.
        kingdom.pictureNumber = (pattern % pictureCount + pictureCount) % pictureCount + 1;
    }

    /** Its legs are 1, 1, 2, 2, 3, 3 ... cells long. */
    void advance()
    {
        constexpr int moves[4][2] = {{0, -1}, {-1, 0}, {0, 1}, {1, 0}};
        m_x += moves[m_leg % 4][0];
        m_y += moves[m_leg % 4][1];
        // Leg 0 and leg 1 end after one step, leg 2 and leg 3 after two.
        if (++m_steps > m_leg / 2)
        {
            m_steps = 0;
            m_leg++;
        }
    }

private:
    static int centreFor(int kingdoms)
    {
        // Divides by 9.0 so that a started group counts in full. For 20 kingdoms there are 3
        // groups, the side is 4 + 4 = 8, and the centre is 9 / 2 * 3 / 2 = 6, cut to a whole
        // number at each division.
        const double groups = std::ceil(kingdoms / 9.0);
        const int side = static_cast<int>(std::ceil(std::sqrt(groups * 4))) + 4;
        return (side + 1) / 2 * 3 / 2;
    }

    int m_centre;
    int m_x;
    int m_y;
    int m_leg = 0;
    int m_steps = 0;
};

ServerListInfo readKingdom(const ValueDict* data)
{
    ServerListInfo kingdom;
    kingdom.id = data->getInt("id");
    kingdom.name = data->getText("name", "Kingdom#" + std::to_string(kingdom.id));
    // The key's presence is enough, whatever its value.
    kingdom.hot = data->has("hot");
    kingdom.banner = data->getText("banner");
    if (kingdom.banner.empty())
        kingdom.banner = "UN";
    kingdom.kingName = data->getText("kingName");
    kingdom.abbr = data->getText("abbr");
    return kingdom;
}
} // namespace

void WorldController::getServerList()
{
    (new GetAllServerListCommand)->sendAndRelease();
}

void WorldController::parseServerList(RefObject* params)
{
    const ValueDict* data = CCCommonUtils::castDict(params);
    if (!data->has("list"))
        return;
    // An answer without "list" keeps the old kingdoms; one whose list can't be read as an array
    // leaves none.
    serverList.clear();
    const ValueArray* list = data->getArray("list");
    if (!list)
        return;

    Spiral spiral(list->count());
    for (RefObject* entry : *list) // also what is no dictionary has its cell
    {
        ServerListInfo kingdom = readKingdom(CCCommonUtils::castDict(entry));
        if (kingdom.id == player().serverId)
            player().serverName = kingdom.name;
        // Placed before advancing, so the first kingdom gets the starting cell.
        spiral.place(kingdom);
        spiral.advance();
        if (!serverList.empty())
            LOG_INFO("index:%d, %d", kingdom.x, kingdom.y);
        serverList.push_back(std::move(kingdom));
    }
}
