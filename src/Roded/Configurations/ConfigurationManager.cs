/*
 * Serves values by key from one of two configurations: the main one, which is loaded, and a custom
 * one, which is filled with a copy of it. Initialize creates both, and the getters read from
 * whichever is current. An update of the main one passes through OnConfigurationUpdated, which
 * makes it current again, copies it over the custom one and then raises the event.
 */
using Engine.Objects;

namespace Roded.Configurations;

/// <summary>The game's general values by key, "Configurations". Developers can put a copy of their own in its place.</summary>
public sealed class ConfigurationManager
{
    private static ConfigurationManager s_instance;

    private ConfigurationManagerConfiguration _configuration;
    private ConfigurationManagerConfiguration _customConfiguration;
    private ConfigurationManagerConfiguration _currentConfiguration;

    public delegate void ConfigManagerInitialized();

    /// <summary>After every change of the values.</summary>
    public static event ConfigManagerInitialized OnConfigManagerInitialized;

    public static ConfigurationManager Instance => s_instance ??= new ConfigurationManager();

    public static bool IsInstanceNull => s_instance is null;

    public ConfigurationManagerConfiguration CurrentConfiguration => _currentConfiguration;

    public bool IsUsingCustomFile => Alive(_currentConfiguration) && _currentConfiguration == _customConfiguration;

    public void Initialize()
    {
        if (!Alive(_customConfiguration))
        {
            _customConfiguration = DataAsset.Create<ConfigurationManagerConfiguration>();
        }
        if (!Alive(_configuration))
        {
            _configuration = DataAsset.Create<ConfigurationManagerConfiguration>();
            // Subscribed before Load, so that an update raised while loading is heard.
            _configuration.Updated += OnConfigurationUpdated;
            _configuration.Load();
        }
        UseMain();
    }

    /// <summary>
    /// Switches without copying and without raising the event. Before Initialize both are null, and
    /// the getters fall back to their defaults.
    /// </summary>
    public void UseCustomConfigFile(bool isEnabled) => _currentConfiguration = isEnabled ? _customConfiguration : _configuration;

    /// <summary>Replaces the values in use, whichever they are.</summary>
    public void UpdateCustomFile(string json) => IfAlive(_currentConfiguration)?.FromJsonString(json);

    /// <summary>
    /// The copy goes through text. While the main one has no document the text is null, and
    /// FromJsonString leaves the custom values alone.
    /// </summary>
    public void ResetCustomConfigFile() => IfAlive(_customConfiguration)?.FromJsonString(IfAlive(_configuration)?.ToJsonString());

    public string GetStringValue(string key, string defaultValue) => GetValue(key, defaultValue);

    public int GetIntValue(string key, int defaultValue) => GetValue(key, defaultValue);

    public float GetFloatValue(string key, float defaultValue) => GetValue(key, defaultValue);

    public bool GetBoolValue(string key, bool defaultValue) => GetValue(key, defaultValue);

    public object GetObjectValue(string key, object defaultValue) => GetValue(key, defaultValue);

    public T GetValue<T>(string key, T defaultValue) => Alive(_currentConfiguration) ? _currentConfiguration.GetValue(key, defaultValue) : defaultValue;

    public override string ToString() => IfAlive(_currentConfiguration)?.ToJsonString() ?? "";

    private void UseMain()
    {
        // Also ends the use of a custom file, whose changes the next step overwrites.
        _currentConfiguration = _configuration;
        ResetCustomConfigFile();
    }

    private void OnConfigurationUpdated(DynamicConfiguration configuration)
    {
        UseMain();
        // Raised last, so listeners already read the new values.
        Guard.Raise(OnConfigManagerInitialized, static heard => heard());
    }

    /// <summary>
    /// Empties the static fields; the next use of Instance makes a new manager, which needs
    /// Initialize again.
    /// </summary>
    [Engine.Frame.StartHook(Engine.Frame.StartMoment.BeforeFirstScene, Order = -100)]
    private static void Forget()
    {
        s_instance = null;
        OnConfigManagerInitialized = null;
    }
}
