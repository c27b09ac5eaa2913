/*
 * Ties a request to one map tile and gives derived commands the means to match a reply to it and
 * to report a refusal.
 */
#include "Net/command/TileCommand.h"

TileCommand::TileCommand(const std::string& key, unsigned index) : CommandBase(key), m_index(index)
{
    putParam("point", static_cast<int>(index));
}

bool TileCommand::namesTile(const ValueDict* params, const char* tileKey) const
{
    // The index is compared as an int, the form in which it was sent. A reply without the key
    // names no tile, not even tile 0.
    return params->has(tileKey) && params->getInt(tileKey) == static_cast<int>(m_index);
}

ValueDict* TileCommand::paramsForTile(ValueDict* reply)
{
    return checkCmd(reply) && namesTile(paramsOf(reply)) ? paramsOf(reply) : nullptr;
}

bool TileCommand::failQuietly(ValueDict* params)
{
    if (!params->has("errorCode"))
        return false;
    callFail(NetResult::createWithFail(params));
    return true;
}

void TileCommand::failWithHint(ValueDict* params, const char* tileKey)
{
    showError(params->getText("errorCode"), textHint);
    // The callback gets the value under `tileKey` here, not the whole params as in `failQuietly`.
    callFail(NetResult::create(NetResult::serverError, params->get(tileKey)));
}
