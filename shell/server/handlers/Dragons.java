package server.handlers;

import java.util.ArrayList;
import java.util.List;
import server.Doc;
import server.Feature;
import server.Json;

/** The dragons in training. The log-in data do not tell them: the game asks, every half minute. */
public final class Dragons extends Feature
{
    private static final String FIRST_DRAGON = "5030000";

    private final List<Doc> dragons = new ArrayList<>();

    @Override
    protected void register()
    {
        on("mydragon.ls", this::list);
        on("olduser.give.dragon", params -> giveFirst());
    }

    private Doc list(Doc params)
    {
        String uuid = params.text("uuid");
        List<Doc> asked = dragons.stream().filter(one -> uuid.isEmpty() || uuid.equals(one.text("uuid"))).toList();
        return Doc.of("json_data", Json.write(asked));
    }

    private Doc giveFirst()
    {
        require(dragons.isEmpty());
        Doc dragon = Doc.of("uuid", newUuid("dragon"), "itemid", FIRST_DRAGON, "level", 1, "exp", 0, "hp", 100, "power", 200);
        dragon.set("forces", 100).set("limit_forces", 100).set("energy", 50).set("limit_energy", 50);
        dragons.add(dragon);
        push("push.dragon.create", dragon);
        return Doc.of("ret", true);
    }
}
