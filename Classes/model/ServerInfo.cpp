/*
 * Builds an entry of the server list from a row. An id, port or level without text becomes -1, as
 * in a default entry, so that it differs from a real 0.
 */
#include "model/ServerInfo.h"

#include "engine/base/ValueDict.h"

/** An empty text counts as an absent one. */
static int numberOf(const ValueDict* row, std::string_view key)
{
    return row->getText(key).empty() ? -1 : row->getInt(key);
}

ServerInfo::ServerInfo(ValueDict* row)
    : id(numberOf(row, "id")), name(row->getText("name")), bRecommend(row->getBool("bRecommend")),
      bNew(row->getBool("bNew")), zone(row->getText("zone")), ip(row->getText("ip")),
      port(numberOf(row, "port")), platformId(row->getText("platformId")), nickName(row->getText("nickName")),
      level(numberOf(row, "level")), gameUid(row->getText("gameUid"))
{
}
