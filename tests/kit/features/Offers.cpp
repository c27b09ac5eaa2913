#include "Net/command/RecordCommands.h"
#include "kit/Feature.h"

namespace
{
void forget()
{
    PayRecordCommand::isSendRecord = false; // only a reply clears it
}

const Feature::Added offers({.forget = forget});
} // namespace
