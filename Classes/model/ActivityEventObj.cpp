/*
 * Joins two sources into one listed event: the server's message gives id, times, reward and
 * exchange, and the row found by that id gives the texts, type and sort order. toDic() then hands
 * the result on as plain text.
 */
#include "model/ActivityEventObj.h"

#include "Ext/CCCommonUtils.h"
#include "controller/ActivityController.h"
#include "controller/LocalController.h"
#include "model/ServerTime.h"

ActivityEventObj* ActivityEventObj::create()
{
    auto* event = new ActivityEventObj();
    event->autorelease();
    return event;
}

void ActivityEventObj::parse(ValueDict* event)
{
    if (!event)
        return;
    readWorldTime(event, "startTime", startTime);
    readWorldTime(event, "endTime", endTime);
    event->read("id", id);
    if (event->has("reward"))
        m_reward = event->getArray("reward");
    event->read("exchange", exchange);
    // Unlike the reads above, a missing key does not keep the old value but sets -1.
    popup = event->getInt("popup", -1);

    // The id must be read before this. The row's fields are filled anew at each parse, even if the
    // message brought nothing but new times.
    const ValueDict* row = rowOf(id);
    name = CCCommonUtils::getNameById(id);
    descDia = row->getText("desc");
    desc = descDia.empty() ? "" : localText(descDia);
    desc_info = row->getText("desc_info");
    type = row->getInt("type");
    sort = row->getInt("sort");
    activityid = row->getText("activityid");
    Advertise_pic = row->getText("Advertise_pic");
    story = row->getText("story");
    num = row->getText("num");
    if (!m_reward)
        m_reward = ValueArray::create();

    // The type comes from the row, so this test has to follow the reads above.
    if (type == monsterSiege)
    {
        AllianceActivityInfo& siege = ActivityController::getInstance()->m_monsterSiege;
        readWorldTime(event, "siegeST", siege.siegeST);
        readWorldTime(event, "siegeET", siege.siegeET);
    }
}

ValueDict* ActivityEventObj::toDic()
{
    // Numbers become decimal text, so a sort of 3 is "3". The reward and popup are left out.
    ValueDict* texts = ValueDict::create();
    texts->set("name", name);
    texts->set("type", std::to_string(type));
    texts->set("startTime", std::to_string(startTime));
    texts->set("endTime", std::to_string(endTime));
    texts->set("id", id);
    texts->set("desc", desc);
    texts->set("descDia", descDia);
    texts->set("desc_info", desc_info);
    texts->set("sort", std::to_string(sort));
    texts->set("activityid", activityid);
    texts->set("Advertise_pic", Advertise_pic);
    texts->set("exchange", exchange);
    texts->set("story", story);
    texts->set("num", num);
    return texts;
}
