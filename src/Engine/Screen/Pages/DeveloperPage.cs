using System.Collections.Generic;
using Engine.Objects;

namespace Engine.Screen.Pages;

/// <summary>A page for developers that is described anew in every frame, with the calls of <see cref="Gui"/>.</summary>
public abstract class DeveloperPage : SceneComponent
{
    private static readonly List<DeveloperPage> s_all = [];

    /// <summary>All pages that are switched on; the last one is on top.</summary>
    internal static IReadOnlyList<DeveloperPage> All => s_all;

    /// <summary>The layouts of the page itself and of its windows, by the number of the window.</summary>
    internal Dictionary<int, GuiLayout> Layouts { get; } = [];

    /// <summary>Called once in each frame, after everything else has been updated.</summary>
    protected internal abstract void OnGui();

    protected internal override void OnEnabled() => s_all.Add(this);

    protected internal override void OnDisabled() => s_all.Remove(this);

    internal static void Reset() => s_all.Clear();
}
