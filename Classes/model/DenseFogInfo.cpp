/*
 * Reads the reports of cleared fog; a report's tile arrives as JSON text inside its dictionary.
 */
#include "model/DenseFogInfo.h"

#include "Ext/Everyday.h"
#include "engine/base/BoxedValue.h"
#include "engine/files/JsonItem.h"
#include "model/GlobalData.h"
#include "model/ServerTime.h"

DenseFogInfo* DenseFogInfo::create()
{
    return createWith<DenseFogInfo>(&DenseFogInfo::init);
}

void DenseFogInfo::parse(ValueDict* data)
{
    // The cast gives null for a missing key as well as for a value that isn't text, and then not
    // even the uid is read.
    const auto* point = dynamic_cast<BoxedText*>(data->get("point"));
    if (!point)
        return;
    // If the text can't be parsed, pointInfo stays as it was and the rest is still read.
    if (const JsonRoot tile = JsonItem::parse(point->getValue()))
        pointInfo.setInfo(tile.get(), false, player().serverId);
    m_uid = data->getText("uid");
    m_type = data->getInt("type");
    m_createTime = serverTimeIn(data, "createTime");
    m_normalReward = data->getArray("award");
}

MailClearDenseCellFogInfo* MailClearDenseCellFogInfo::create()
{
    auto* mail = new MailClearDenseCellFogInfo();
    mail->autorelease();
    return mail;
}

void MailClearDenseCellFogInfo::parse(ValueDict* mail)
{
    parseList<DenseFogInfo>(mail, "misty_open", m_fogList);
}

void MailClearDenseCellFogInfo::addOneInfo(DenseFogInfo* entry)
{
    m_fogList->insert(0, entry);
}
