using System;
using ZARQ.WorldObjects;

namespace ZARQ.Utilities;

/// <summary>Tells a thing to change from its repaired or clean state to a worse one, or back.</summary>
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
        /// <summary>The countdown continues from the saved time.</summary>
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
