package server;

import java.io.IOException;
import java.nio.file.Files;
import java.nio.file.Path;
import java.util.HashMap;
import java.util.HashSet;
import java.util.List;
import java.util.Map;
import java.util.Objects;
import java.util.Set;
import java.util.UUID;
import java.util.function.BiConsumer;
import java.util.regex.Matcher;
import java.util.regex.Pattern;
import java.util.stream.Stream;

/** What the two local servers share: their data, their clock, their mood and who plays. It is also their one lock. */
public final class ServerState
{
    private static final Pattern TIME = Pattern.compile("(now|seconds)([+-]\\d+)?");
    private static final int FIRST_NEW_GAME = 1001001;

    private final Path folder;
    private final Path tablesFile;
    private final Path textsFolder;
    private final Packs packs;
    private Tables tables;
    private final Path mapFile;
    private static Terrain terrain; // read once: it is large, and the same for all
    private Realm realm;
    private final Map<String, Realm> absent = new HashMap<>(); // of the other accounts, by uid
    final Set<String> deliveredOrders = new HashSet<>();        // a store's order is one player's
    private BiConsumer<String, Object> pushes = (key, params) -> {};
    private volatile int gamePort;
    private volatile String mode;
    private volatile String uid;
    private volatile String language;
    private volatile String account;
    private boolean hasBegunAnew; // this uid, so that it has no account of its own any more
    private volatile long stoppedAt; // 0 while the clock runs

    /** The servers' own folder, and the resources that the build has made. */
    public ServerState(Path folder, Path resources)
    {
        this.folder = folder;
        textsFolder = resources.resolve("local");
        tablesFile = textsFolder.resolve("database.local.xml");
        packs = new Packs(resources.resolve("packs"));
        mapFile = resources.resolve("WorldMap.tmx");
        reset();
    }

    synchronized void reset()
    {
        mode = "";
        uid = "1000001";
        language = "en";
        account = System.getProperty("shell.account", "");
        hasBegunAnew = false;
        stoppedAt = 0;
        packs.setOffered(true);
        forgetPlayers();
    }

    /** "" is a server in good health; any other mode picks the answers written for it. */
    public void setMode(String mode)
    {
        this.mode = mode;
    }

    public String getMode()
    {
        return mode;
    }

    /** The servers' clock stands at this moment, in milliseconds: a slow machine changes no test's times. */
    public void setClock(long millis)
    {
        stoppedAt = millis;
    }

    boolean isClockRunning()
    {
        return stoppedAt == 0;
    }

    long now()
    {
        return isClockRunning() ? System.currentTimeMillis() : stoppedAt;
    }

    synchronized void setGameServer(int port, BiConsumer<String, Object> pushes)
    {
        gamePort = port;
        this.pushes = pushes;
    }

    void push(String key, Object params)
    {
        pushes.accept(key, params);
    }

    Path getFolder()
    {
        return folder;
    }

    Packs packs()
    {
        return packs;
    }

    synchronized Tables tables()
    {
        if (tables == null)
        {
            tables = new Tables(tablesFile);
        }
        return tables;
    }

    List<Doc> elements(String file, String name)
    {
        return Tables.elements(textsFolder.resolve(file), name);
    }

    /** As the player's log-in names it. */
    void setLanguage(String language)
    {
        this.language = language;
    }

    String getLanguage()
    {
        return language;
    }

    /** The game's text in the player's language; the id when there is none. */
    String text(String id)
    {
        String start = id + "=";
        try (Stream<String> lines = Files.lines(textsFolder.resolve("text_" + language + ".ini")))
        {
            return lines.filter(line -> line.startsWith(start)).map(line -> line.substring(start.length())).findFirst()
                .orElse(id);
        }
        catch (IOException error)
        {
            return id;
        }
    }

    synchronized Terrain terrain()
    {
        if (terrain == null)
        {
            terrain = new Terrain(mapFile);
        }
        return terrain;
    }

    // The player

    /** The next player begins with what "accounts/NAME.json" changes in "init"; "" changes nothing. */
    synchronized void setAccount(String name)
    {
        account = name;
        hasBegunAnew = true;
        forgetPlayer();
    }

    /** One more game on this device: who played until now is absent, and his account leads back to him. */
    synchronized void beginNewGame(String name)
    {
        int game = FIRST_NEW_GAME;
        while (uid.equals(String.valueOf(game)) || absent.containsKey(String.valueOf(game)))
        {
            game++;
        }
        setUid(String.valueOf(game));
        account = name;
    }

    /** Some uids have an account of their own. */
    Doc readNewPlayer()
    {
        Doc player = fill(DataFiles.joinAll(folder.resolve("init")));
        Path own = folder.resolve("accounts/" + uid + ".json");
        boolean hasOwn = Files.exists(own) && !hasBegunAnew;
        Path changes = hasOwn ? own : folder.resolve("accounts/" + account + ".json");
        return hasOwn || !account.isEmpty() ? player.change(fill(DataFiles.read(changes))) : player;
    }

    synchronized Realm realm()
    {
        if (realm == null)
        {
            realm = new Realm(this);
        }
        return realm;
    }

    /** The next one reads "init" and "replies" anew. */
    synchronized void forgetPlayer()
    {
        realm = null;
    }

    synchronized void forgetPlayers()
    {
        forgetPlayer();
        absent.clear();
        deliveredOrders.clear();
    }

    /** Another account is another player, and who comes back finds what he left. */
    synchronized void setUid(String uid)
    {
        if (!uid.equals(this.uid))
        {
            absent.put(this.uid, realm);
            realm = absent.remove(uid);
            hasBegunAnew = false;
        }
        this.uid = uid;
    }

    /** Whoever has played here, as he is by now. */
    synchronized List<Doc> users()
    {
        return Stream.concat(Stream.of(realm()), absent.values().stream().filter(Objects::nonNull))
            .map(played -> played.player().doc("user")).toList();
    }

    /** Whether any was due. */
    synchronized boolean runTimers()
    {
        return realm != null && realm.runTimers();
    }

    synchronized void beAtLeisure()
    {
        if (realm != null)
        {
            realm.beAtLeisure();
        }
    }

    // Placeholders

    Doc fill(Doc template)
    {
        return (Doc) fill(template, new Doc(), 0);
    }

    /**
     * "now" and "seconds" are the time, also as "now+60000"; "param.uuid" is a parameter of the command that is
     * answered, "count" how many of its key came so far; "uuid" is a new one; and "uid", "gamePort";
     * "version.NAME" and "md5.NAME" tell of a resource pack.
     */
    Object fill(Object template, Doc params, int count)
    {
        return Template.fill(template, name -> value(name, params, count));
    }

    private Object value(String name, Doc params, int count)
    {
        Matcher time = TIME.matcher(name);
        if (time.matches())
        {
            long shift = time.group(2) == null ? 0 : Long.parseLong(time.group(2));
            return time.group(1).equals("now") ? now() + shift : now() / 1000 + shift;
        }
        if (name.startsWith("param."))
        {
            return params.getOrDefault(name.substring("param.".length()), "");
        }
        if (name.startsWith("version."))
        {
            return packs.version(name.substring("version.".length()));
        }
        if (name.startsWith("md5."))
        {
            return packs.digest(name.substring("md5.".length()));
        }
        return switch (name)
        {
            case "count" -> count;
            case "uid" -> uid;
            case "uuid" -> UUID.randomUUID().toString().replace("-", "");
            case "gamePort" -> String.valueOf(gamePort);
            default ->
            {
                DataFiles.complain("unknown placeholder ${" + name + "}");
                yield "";
            }
        };
    }
}
