using System.Linq;
using Engine.Objects;
using Roded.Attributes;
using Roded.Patterns.Singleton;

namespace Roded.Initialization;

/// <summary>The settings of all modules in one place.</summary>
[ResourcePath("Initialization/FrameworkSettings")]
public sealed class FrameworkSettings : ScriptableSingleton<FrameworkSettings>
{
    [Authored]
    private ModuleSettings[] _settings = [];

    public ModuleSettings[] Settings => _settings;

    /// <summary>The first settings of that type, or null.</summary>
    [AliveOrNull]
    public T Get<T>() where T : ModuleSettings => _settings?.OfType<T>().FirstOrDefault(Alive);

    /// <summary>The settings of that type, or their defaults when nobody made any.</summary>
    public static T Find<T>() where T : ModuleSettings, new() => Instance?.Get<T>() is { } settings && Alive(settings) ? settings : Create<T>();
}
