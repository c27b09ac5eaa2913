package server.handlers;

import server.Doc;
import server.Feature;

/** What the player has chosen in the settings and the server keeps. */
public final class Preferences extends Feature
{
    private static final int FLAGS = 116;

    @Override
    protected void register()
    {
        on("user.update.flag", params -> {
            require(params.integer("flag") >= 0 && params.integer("flag") < FLAGS);
            user().set("flag", params.integer("flag"));
            return params.pick("flag");
        });
        on("colorblind.set", params -> {
            player().doc("mixedInfo").set("colorblind", params.integer("set"));
            return Doc.of("show", params.integer("set"));
        });
        on("grade.never.show", params -> {
            player().doc("mixedInfo").set("scoreSwitch", 0);
            return new Doc();
        });
    }
}
