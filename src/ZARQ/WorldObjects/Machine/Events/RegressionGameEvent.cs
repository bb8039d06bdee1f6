using System;
using ZARQ.WorldObjects;

namespace ZARQ.Utilities;

/// <summary>Something that was put in order is to fall back, or to stay as it is.</summary>
public sealed class RegressionGameEvent : BaseGameEvent
{
    public enum eRegressionType
    {
        None = 0,
        HealthyToRegressed = 1,
        HealthyToOtherRegressed = 2,
        OtherRegressedToRegressed = 3,
        ToHealthy = 4,
        Evovled = 5,
        Regressed = 6,
    }

    [Serializable]
    public struct RegressionData
    {
        /// <summary>It goes on where it was when the game was closed.</summary>
        public bool LoadGame;

        /// <summary>The change counts, and is remembered.</summary>
        public bool SaveRegressionState;
        public eRegressionType RegressionType;
        public WorldObject WorldObject;
    }

    private readonly RegressionData _data;

    private RegressionGameEvent(RegressionData data) => _data = data;

    public bool LoadGame => _data.LoadGame;

    public bool SaveRegressionState => _data.SaveRegressionState;

    public eRegressionType RegressionType => _data.RegressionType;

    public WorldObject WorldObject => _data.WorldObject;

    public static void SendEvent(RegressionData data) => GameEventDispatcher.DispatchEvent(new RegressionGameEvent(data));
}
