using System.Collections.Generic;
using System.Reflection;
using Roded.Types;
using ZARQ.Worlds;

namespace ZARQ;

/// <summary>Where the classes are that content names, the lowest floor first; the engine knows its own.</summary>
public static class GameAssemblies
{
    public static IReadOnlyList<Assembly> All { get; } = [typeof(TypeSafeEnum).Assembly, typeof(World).Assembly, typeof(GameAssemblies).Assembly];
}
