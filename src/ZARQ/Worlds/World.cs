using Roded.Types;

namespace ZARQ.Worlds;

/// <summary>The worlds of the game; each has its own places, pups and music.</summary>
public sealed class World : TypeSafeEnum
{
    /// <summary>No world; the answer of every lookup that finds nothing.</summary>
    public static readonly World NONE = new();

    /// <summary>The home town.</summary>
    public static readonly World HARBOR_VALE = new();

    /// <summary>The dinosaur world.</summary>
    public static readonly World SAUR_VALE = new();

    /// <summary>The motorbike world.</summary>
    public static readonly World BRUMBO = new();

    /// <summary>The super-powered world.</summary>
    public static readonly World VALDRO_PUPS = new();

    /// <summary>The jungle world.</summary>
    public static readonly World JUNGLE = new();

    /// <summary>The undersea city.</summary>
    public static readonly World AQUENNE = new();

    /// <summary>The coral reef.</summary>
    public static readonly World CORAL_REEF = new();

    /// <summary>The squid lands.</summary>
    public static readonly World SQUID_LANDS = new();

    /// <summary>The knights' kingdom.</summary>
    public static readonly World GRANDHOLM_CASTLE = new();

    /// <summary>The jets' world.</summary>
    public static readonly World JET_WING = new();

    /// <summary>The mountain (a world of one location).</summary>
    public static readonly World TOLBO_MOUNTAIN = new();

    /// <summary>A developer world with no locations; never a valid world.</summary>
    public static readonly World DEBUG_WORLD = new();

    private World()
    {
    }

    public static implicit operator string(World world) => world?.Value;

    public static implicit operator World(string value) => CastedImplicitOperator<World>(value);
}
