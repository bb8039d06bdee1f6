using System;
using System.Collections;
using System.Collections.Generic;
using System.Linq;
using Engine.Numbers;
using Engine.Objects;
using Roded.Extensions;
using ZARQ.Characters;

namespace ZARQ.WorldObjects;

/// <summary>A broken bridge with places for three logs. A log goes to the place where the pup stands, and keeps its colour.</summary>
public class LogBridgeReceiveItemBehaviour : FruitStandBehaviour, ISerializable
{
    /// <summary>The key of a log's colour in its data.</summary>
    public const string LOG_COLOR = "LogColor";

    public const string SAVE_KEY = "Fixed";
    public const string PART_1_SAVE_KEY = "Part1LogColor";
    public const string PART_2_SAVE_KEY = "Part2LogColor";
    public const string PART_3_SAVE_KEY = "Part3LogColor";

    private static readonly string[] s_partSaveKeys = [PART_1_SAVE_KEY, PART_2_SAVE_KEY, PART_3_SAVE_KEY];

    /// <summary>The state after each log but the last.</summary>
    [Authored]
    protected WorldObjectState m_IntermediatePayoffState;

    /// <summary>The sections of the bridge, in the order of the places for logs.</summary>
    [Authored]
    protected List<BridgeSection> m_BridgeSections = [];

    [Authored]
    protected Transform m_EastBridgeEdge;

    [Authored]
    protected Transform m_WestBridgeEdge;

    // Empty where there is no log.
    private string m_PartOneLogColor = "";
    private string m_PartTwoLogColor = "";
    private string m_PartThreeLogColor = "";
    private bool m_IsFixed;
    private int m_IndexOfDestination;

    public bool IsFixed => m_IsFixed;

    private string[] LogColors
    {
        get => [m_PartOneLogColor, m_PartTwoLogColor, m_PartThreeLogColor];
        set => (m_PartOneLogColor, m_PartTwoLogColor, m_PartThreeLogColor) = (value[0], value[1], value[2]);
    }

    /// <summary>The bridge is broken again.</summary>
    public void ResetBridge()
    {
        m_BridgeSections.ForEach(static section => section.DisableSection());
        FreeSlots();
        LogColors = ["", "", ""];
        m_IsFixed = false;
    }

    public virtual Hashtable Serialize()
    {
        var data = new Hashtable();
        foreach (var (key, color) in s_partSaveKeys.Zip(LogColors).Where(static part => !string.IsNullOrEmpty(part.Second)))
        {
            data[key] = color;
        }
        if (data.Count > 0 && m_IsFixed)
        {
            data[SAVE_KEY] = true;
        }
        return data.Count > 0 ? data : null;
    }

    public virtual void Deserialize(Hashtable data)
    {
        for (var i = 0; i < s_partSaveKeys.Length; i++)
        {
            if (data.TryGetValue(s_partSaveKeys[i], out string color))
            {
                SetLogColor(i, color);
                m_BridgeSections.ElementAtOrDefault(i)?.EnableSection(color);
                TakeSlot(i);
            }
        }
        m_IsFixed |= data.ContainsKey(SAVE_KEY);
    }

    protected override void OnCorrectItemFound(LostItemController item, Character character)
    {
        base.OnCorrectItemFound(item, character);
        if (!IsFilled)
        {
            Context.SetState(m_IntermediatePayoffState);
        }
        Keep(item);
    }

    /// <summary>A log counts as soon as it is on its way: whoever closes the game just then finds it in its place.</summary>
    protected void Keep(LostItemController item)
    {
        string color = null;
        item.WorldObject.WorldObjectData?.GetCustomDataValue(LOG_COLOR, out color);
        SetLogColor(m_IndexOfDestination, color ?? "");
        m_IsFixed = IsFilled;
        CurrentWorldObject?.SaveState();
    }

    protected override void OnItemReachedReceiver(LostItemController item)
    {
        m_BridgeSections.ElementAtOrDefault(m_IndexOfDestination)?.EnableSection(LogColors.ElementAtOrDefault(m_IndexOfDestination));
        if (m_IsFixed && Alive(m_CompletedStandPayoffVFX) && DistanceToPup(m_EastBridgeEdge) > DistanceToPup(m_WestBridgeEdge))
        {
            m_CompletedStandPayoffVFX.Transform.LocalEuler += new Vector3(0, 180, 0);
        }
        base.OnItemReachedReceiver(item);
        CurrentWorldObject?.SaveState();
    }

    protected override Transform GetItemGoToDestination()
    {
        if (!IsFilled)
        {
            m_RandomItemDestinations.Sort((one, other) => DistanceToPup(one).CompareTo(DistanceToPup(other)));
            m_IndexOfDestination = Array.IndexOf(m_ItemDestinations, m_RandomItemDestinations[0]);
        }
        return base.GetItemGoToDestination();
    }

    private void SetLogColor(int index, string color)
    {
        var colors = LogColors;
        if (index >= 0 && index < colors.Length)
        {
            colors[index] = color;
            LogColors = colors;
        }
    }

    // Squared; only to compare.
    private float DistanceToPup(Transform place) => Alive(place) && Pup is { } pup ? (place.Position - pup.Transform.Position).LengthSquared : 0;

    /// <summary>The model of a log of one colour in its place.</summary>
    [Serializable]
    public sealed class LogColorToObject
    {
        public string m_LogColor = "";
        public SceneObject m_LogGameObject;
    }

    /// <summary>One of the bridge's parts. Nobody gets over it while its log is missing.</summary>
    [Serializable]
    public sealed class BridgeSection
    {
        public List<LogColorToObject> m_LogColors = [];
        public SceneObject m_Obstacle;

        public void EnableSection(string color)
        {
            IfAlive(m_LogColors.Find(log => log.m_LogColor == color)?.m_LogGameObject)?.SetActive(true);
            IfAlive(m_Obstacle)?.SetActive(false);
        }

        public void DisableSection()
        {
            m_LogColors.ForEach(static log => IfAlive(log.m_LogGameObject)?.SetActive(false));
            IfAlive(m_Obstacle)?.SetActive(true);
        }
    }
}

/// <summary>Removes the logs of a bridge again.</summary>
public sealed class ResetLogBridgeBehaviour : WorldObjectBehavior
{
    [Authored, Needed]
    private LogBridgeReceiveItemBehaviour m_LogBridgeReceiveItemBehaviour;

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        m_LogBridgeReceiveItemBehaviour.ResetBridge();
    }
}
