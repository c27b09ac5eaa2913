package server.handlers;

import java.util.ArrayList;
import java.util.List;
import server.Doc;
import server.Feature;
import server.Refusal;

/** The player's bookmarks, of all kingdoms. The game knows a reply by its "point", a refusal too. */
public final class Bookmarks extends Feature
{
    private static final int MOST = 100;

    private final List<Doc> bookmarks = new ArrayList<>();

    @Override
    protected void register()
    {
        on("world.favo.get", params -> Doc.of("favo", List.copyOf(bookmarks)));
        on("world.favo.add", this::add);
        on("world.favo.del", this::delete);
    }

    private Doc add(Doc params)
    {
        remove(params);
        if (bookmarks.size() >= MOST)
        {
            return params.pick("point").set("errorCode", Refusal.IMPOSSIBLE);
        }
        Doc bookmark = params.pick("point", "server", "name", "type").set("createTime", now() / 1000);
        bookmarks.add(bookmark);
        return bookmark.pick("point", "createTime");
    }

    private Doc delete(Doc params)
    {
        remove(params);
        return params.pick("point");
    }

    private void remove(Doc place)
    {
        bookmarks.removeIf(bookmark
                           -> bookmark.integer("point") == place.integer("point")
                                  && bookmark.integer("server") == place.integer("server"));
    }
}
