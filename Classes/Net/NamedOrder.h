#pragma once

#include "Ext/CCSafeObject.h"

#include <vector>

class CommandBase;
class ValueDict;

/**
 * An answer has the key of its command only, so the oldest that waits takes it. But when an answer is lost or
 * late, the next one tells of a building, an item or soldiers that only a later order was about: this finds
 * the oldest order that it tells of. Null when it doesn't tell.
 */
CommandBase* findNamedOrder(const std::vector<CCSafeObject<CommandBase>>& waiting, ValueDict* reply);
