-- What the game calls. It runs this file before each call.
require("words")
require("events")
require("store")
require("notices")
require("translation")
