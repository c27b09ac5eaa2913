#pragma once

#include "Ext/CCRapidXMLParser.h"
#include "controller/FunBuildController.h"
#include "controller/LocalController.h"
#include "engine/files/CCFileUtils.h"
#include "kit/Game.h"
#include "kit/ServerData.h"
#include "model/GlobalData.h"

/** The game with tables of the test's own, and with buildings that are records only. */
class WithRows : public Game
{
protected:
    void TearDown() override
    {
        if (m_hasRows)
            LocalController::shared()->init();
        Game::TearDown();
    }

    /** These rows take the place of the group's. */
    void table(const std::string& group, const std::string& rows)
    {
        const std::string file = CCFileUtils::shared()->getWritablePath() + "rows.xml";
        CCFileUtils::writeFile(file, "<database><Group id=\"" + group + "\">" + rows + "</Group></database>");
        ASSERT_TRUE(LocalController::shared()->DBXMLManager()->initWithFile(file));
        m_hasRows = true;
    }

    static FunBuildInfo& has(int type, int slot, int level)
    {
        const int key = FunBuildController::getBuildKey(type, slot);
        FunBuildInfo& building = GlobalData::shared()->buildingMap[key];
        building.itemId = key;
        building.type = type;
        building.pos = slot;
        building.level = level;
        building.state = FunBuildInfo::idle;
        return building;
    }
    static void castleAt(int level) { has(FunBuildController::mainCity, 0, level); }

    /** From a JSON array. */
    static ValueArray* list(const std::string& array)
    {
        return serverData(json(R"({"list": ...})", array))->getArray("list");
    }
    /** The scalars of a list, with blanks between them. */
    static std::string joined(const RefObject* values)
    {
        const auto& all = dynamic_cast<const ValueArray&>(*values);
        std::string text;
        for (int i = 0; i < all.count(); ++i)
            text += (i ? " " : "") + all.getText(i);
        return text;
    }

private:
    bool m_hasRows = false;
};
