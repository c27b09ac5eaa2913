// What nearly every test needs. No header of our own: each change would rebuild them all.
#pragma once

#include "../../tools/precompiled.h"

#include <chrono>
#include <filesystem>
#include <fstream>
#include <thread>

#include <gmock/gmock.h>
