using System;
using System.Collections.Generic;
using System.Linq;
using Engine.Objects;
using Roded.Configurations;
using ZARQ.Ftux;
using ZARQ.Progression;
using ZARQ.WorldMap;

namespace ZARQ.Services;

/// <summary>Has the configurations at hand that differ between groups of players. The game begins when all have come.</summary>
public class ABTestService : SerializedService, IGameSetup
{
    private readonly Dictionary<eABTestConfigType, ABTestConfigData> _abTestConfigData = new()
    {
        [eABTestConfigType.FTUXConfiguration] = new ABTestConfigData(),
        [eABTestConfigType.CharacterProgressionConfig] = new ABTestConfigData(),
        [eABTestConfigType.WorldMapConfiguration] = new ABTestConfigData(),
    };

    private Action<IGameSetup> _onReady;

    public event Action<IGameSetup> OnReady { add => Handlers.AddOnce(ref _onReady, value); remove => _onReady -= value; }

    public enum eABTestConfigType
    {
        None = 0,
        FTUXConfiguration = 4,
        CharacterProgressionConfig = 5,
        WorldMapConfiguration = 6,
    }

    public override eServiceInitializationPriority InitializationPriority => eServiceInitializationPriority.ABTest;

    public override bool IsHandlingPauseManager => false;

    [AliveOrNull]
    public FTUXConfiguration FtuxConfig => GetConfiguration<FTUXConfiguration>(eABTestConfigType.FTUXConfiguration);

    [AliveOrNull]
    public CharacterProgressionConfig CharacterProgressionConfig => GetConfiguration<CharacterProgressionConfig>(eABTestConfigType.CharacterProgressionConfig);

    public override void Initialize()
    {
        base.Initialize();
        _abTestConfigData[eABTestConfigType.FTUXConfiguration].LoadConfig(DataAsset.Create<FTUXConfiguration>(), OnConfigurationUpdated);
        _abTestConfigData[eABTestConfigType.CharacterProgressionConfig].LoadConfig(DataAsset.Create<CharacterProgressionConfig>(), OnConfigurationUpdated);
        _abTestConfigData[eABTestConfigType.WorldMapConfiguration].LoadConfig(DataAsset.Create<WorldMapConfiguration>(), OnConfigurationUpdated);
    }

    public override void Dispose()
    {
        base.Dispose();
        foreach (var data in _abTestConfigData.Values)
        {
            data.Dispose();
        }
    }

    public bool IsReady() => _abTestConfigData.Values.All(static data => data.IsUpdated);

    /// <summary>None before the service is initialized, and for another class than it has.</summary>
    [AliveOrNull]
    public T GetConfiguration<T>(eABTestConfigType type) where T : DynamicConfiguration
        => _abTestConfigData.TryGetValue(type, out var data) ? IfAlive(data.Configuration) as T : null;

    private void OnConfigurationUpdated()
    {
        if (IsReady())
        {
            Guard.Raise(_onReady, this);
        }
    }

    /// <summary>One configuration, and whether it has been loaded.</summary>
    private sealed class ABTestConfigData : IDisposable
    {
        private Action _configurationUpdatedOnce;

        public DynamicConfiguration Configuration { get; private set; }

        public bool IsUpdated { get; private set; }

        public void LoadConfig(DynamicConfiguration configuration, Action configurationUpdatedOnce)
        {
            (Configuration, _configurationUpdatedOnce) = (configuration, configurationUpdatedOnce);
            configuration.Updated += OnConfigUpdated;
            configuration.Load();
            if (!IsUpdated && !Alive(configuration.Configuration))
            {
                // Even the built-in file can't be read: the values of the class count until the server answers.
                OnConfigUpdated(configuration);
            }
        }

        public void Dispose()
        {
            if (Alive(Configuration))
            {
                Configuration.Updated -= OnConfigUpdated;
            }
            Configuration = null;
        }

        private void OnConfigUpdated(DynamicConfiguration configuration)
        {
            IsUpdated = true;
            Handlers.RaiseAndForget(ref _configurationUpdatedOnce);
        }
    }
}
