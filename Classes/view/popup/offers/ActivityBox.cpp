/*
 * Builds the icon of one pack, a sale if there is one and otherwise a gold pack. A script draws
 * the icon when it is ready; if not, the pack's popup_image chooses a layout and its particle
 * effects from a table. With a layout, a call in every frame then writes the remaining time and
 * shows or hides the parent node, except for "month". Only the pack's id is kept, and the pack is
 * looked up anew each time.
 */
#include "view/popup/offers/ActivityBox.h"

#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/GoldExchangeController.h"
#include "controller/LuaController.h"
#include "controller/ParticleController.h"
#include "view/popup/offers/PackOffer.h"
#include "view/shapes/Sheets.h"

#include <map>
#include <vector>

namespace
{
// One particle effect of a look, with its position and its drawing order among the box's children.
struct Effect
{
    std::string name; // with a folder it is a file of its own
    Point place;
    int z = 0;
};

// What a popup_image stands for: the layout file and the effects laid over it.
struct Look
{
    std::string layout;
    std::vector<Effect> effects;
};

// Two equal strings of crackers, at x 45 and -45. Each has two effects from files of their own and
// four by plain name, which makes twelve effects in all.
std::vector<Effect> firecrackers()
{
    std::vector<Effect> effects;
    for (const float x : {45.f, -45.f})
    {
        effects.push_back({"particleImg/Firecrackers_2.plist", {x, 33}});
        effects.push_back({"particleImg/Firecrackers_1.plist", {x, 8}});
        for (const char* name : {"Firecrackers_3", "Firecrackers_4", "Firecrackers_5", "Firecrackers_6"})
            effects.push_back({name, {x, -18}});
    }
    return effects;
}

// The table is built on the first call and lives as long as the program, so the returned reference
// stays valid. A name that is not in it, such as "month", gets the usual box without effects.
const Look& lookOf(const std::string& popupImage)
{
    static const std::map<std::string, Look> looks = {
        {"newyear", {"ActivitiesNewYear", {}}},
        {"christmas", {"ActivitiesChristmas", {}}},
        {"silent", {"ActivitiesChristmasEve", {}}},
        {"1", {"ActivitiesCoin", {}}},
        {"new_recharge", {"ActivitiesCoin", {}}},
        {"30", {"ActivityEXPBook", {}}},
        {"thanksgiving",
         {"ActivityBarbecue",
          {{"UiFireBarbecue_1", {0, -25}}, {"UiFireBarbecue_2", {0, -25}}, {"UiFireBarbecue_3", {0, -25}}}}},
        {"winter", {"ActivitiesSnowflake", {{"Snowflake_1", {}}, {"Snowflake_2", {}}, {"Snowflake_3", {}}}}},
        {"throne", {"ActivitiesThrone", {}}},
        {"equip", {"ActivitiesEquip", {}}},
        {"lover",
         {"ActivitiesLover",
          {{"Rose_1", {}, -2}, {"particleImg/Rose_2.plist", {0, -43}, -1}, {"Rose_3", {}}}}},
        {"chunjie", {"ActivitiesChunjie", firecrackers()}},
    };
    static const Look usual = {"ActivityBox", {}};
    const auto look = looks.find(popupImage);
    return look == looks.end() ? usual : look->second;
}

// A slash in the name decides: "particleImg/Rose_2.plist" is loaded as a file and placed here,
// "Rose_1" goes to the ParticleController together with its place. The result can be null, and
// addLook leaves such an effect out.
ParticleSystem* makeEffect(const Effect& effect)
{
    if (effect.name.find('/') == std::string::npos)
        return ParticleController::createParticle(effect.name, effect.place);
    ParticleSystem* system = ParticleSystem::create(effect.name.c_str());
    if (system)
        system->setPosition(effect.place);
    return system;
}
} // namespace

ActivityBox* ActivityBox::create(int /*tag*/)
{
    return createWith<ActivityBox>(&ActivityBox::init);
}

// Returns false when no pack is on offer, or when a pack of type "1" has no icon to show.
bool ActivityBox::init()
{
    GoldExchangeItem* pack = bestPack(PackKind::sale);
    if (!pack)
        pack = bestPack(PackKind::gold);
    if (!pack)
        return false;
    // The id, not the pointer, is kept, since the pack may be gone by a later frame.
    m_packId = pack->id;

    LuaController* scripts = LuaController::getInstance();
    const bool isPanelThere = pack->type != "1" || scripts->showNoramlIcon(pack->popup_image);
    const bool isScripted =
        scripts->checkLuaValid(pack->popup_image, pack->md5, pack->type); // or its download begins
    // Left only after checkLuaValid has run, because that call also starts the download, even for
    // a box that is not shown now.
    if (!isPanelThere)
        return false;
    if (isScripted)
    {
        // The script draws the whole icon: no layout is loaded, m_timeLabel stays unbound, and no
        // countdown is scheduled here.
        scripts->createExchangeIcon(this, pack->toString());
        return true;
    }
    addLook(pack->popup_image);
    // A "month" box has no countdown, so its parent's visibility is not touched from here either.
    if (pack->popup_image != "month")
    {
        // Fills in the time before the first frame. The box has no parent yet at this point, which
        // is why onEnterFrame checks for one.
        onEnterFrame(0);
        schedule(&ActivityBox::onEnterFrame);
    }
    return true;
}

void ActivityBox::addLook(const std::string& popupImage)
{
    const Look& look = lookOf(popupImage);
    useSheets(this, {8});
    CCBLoadFile(look.layout.c_str(), this, this);
    for (const Effect& effect : look.effects)
        if (ParticleSystem* system = makeEffect(effect))
            addChild(system, effect.z);
}

/** Its place on the display goes with the pack. */
void ActivityBox::onEnterFrame(float /*seconds*/)
{
    // When the pack is no longer found, the label keeps its last text and the parent is hidden.
    const GoldExchangeItem* pack = GoldExchangeController::findPack(m_packId);
    if (pack)
        m_timeLabel->setString(countdownOf(*pack));
    // The test for null comes first and guards the other two. A pack that has been bought or has
    // no second left hides the whole place, not just the box.
    if (getParent())
        getParent()->setVisible(pack && !pack->bought && secondsUntilEnd(*pack) > 0);
}

bool ActivityBox::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_timeLabel);
}
