using System.Collections.Generic;
using Engine.Objects;

namespace Engine.Screen.Pages;

/// <summary>A page for developers that is described anew in every frame, with the calls of <see cref="Gui"/>.</summary>
public abstract class DeveloperPage : SceneComponent
{
    private static readonly List<DeveloperPage> s_all = [];

    /// <summary>Those that are switched on, the last one on top.</summary>
    internal static IReadOnlyList<DeveloperPage> All => s_all;

    /// <summary>It arranges its own things, and those of each of its windows by the window's number.</summary>
    internal Dictionary<int, GuiLayout> Layouts { get; } = [];

    /// <summary>Once a frame, after everything else has moved.</summary>
    protected internal abstract void OnGui();

    protected internal override void OnEnabled() => s_all.Add(this);

    protected internal override void OnDisabled() => s_all.Remove(this);

    internal static void Reset() => s_all.Clear();
}
