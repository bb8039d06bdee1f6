using System;
using System.Collections;
using System.Globalization;
using Engine.Objects;
using Roded.Advertising.Helpers;
using Roded.Extensions;
using ZARQ.Ftux;
using ZARQ.GameScene;
using ZARQ.Progression;
using ZARQ.Services;
using ZARQ.Utilities;

namespace ZARQ.WorldObjects;

/// <summary>Turns a finished activity into treats that burst out around it.</summary>
public class TreatPayoffBehaviour : WorldObjectPayoffBehaviour, ISerializable
{
    public const string GIVE_TREATS = "Gt";

    public const string SCORE_RESULT_KEY = WorldObjectData.ACTIVITY_SCORE_RESULT_KEY;

    private const float PayoffSeconds = 0.5f;

    /// <summary>Pays out as soon as its state begins.</summary>
    [Authored]
    protected bool m_TriggerOnActivate = true;

    /// <summary>Pays out when its state ends, unless it did so at its beginning.</summary>
    [Authored]
    protected bool m_TriggerOnDeactivate;

    [Authored]
    protected int m_NumTreatsToReward;

    [Authored]
    protected eRewardValueType m_RewardValueType;

    /// <summary>Looks up the number of treats for another kind of deed.</summary>
    [Authored]
    protected bool m_UseDifferentTreatRewardValueType;

    [Authored]
    protected eRewardValueType m_TreatRewardValueType;

    /// <summary>Where the treats burst out; its own place when there is none.</summary>
    [Authored]
    protected Transform m_StartAnchor;

    [Authored]
    protected CustomEndAnchors m_CustomEndAnchors = new();

    /// <summary>Seconds after a payout in which there is no other.</summary>
    [Authored]
    protected float _treatCooldown;

    [Authored]
    protected WorldObjectBehavior _triggerOnTreatGiven;

    [Authored]
    protected WorldObjectBehavior _triggerOnTreatNotGiven;

    private readonly ManualUpdateTimer m_DurationTimer = new(PayoffSeconds);

    // Lasts beyond the state, which may begin anew meanwhile.
    private readonly ManualUpdateTimer _treatCooldownTimer = new(0);

    private readonly PupTreatSpawner m_PupTreatSpawner = new();
    private bool m_GiveTreats = true;
    private bool m_DidTriggerWithScore;

    public TreatPayoffBehaviour() => Run(m_DurationTimer, OnPayoffDone);

    public eRewardValueType RewardValueType
    {
        get => m_RewardValueType;
        set => m_RewardValueType = value;
    }

    /// <summary>False if the treats are paid only once and that has happened.</summary>
    public bool GiveTreats => m_GiveTreats;

    public Transform[] CustomEndAnchor => m_PupTreatSpawner.CustomEndAnchor;

    /// <inheritdoc cref="PupTreatSpawner.IsInstantiatingTreats"/>
    public bool IsInstantiatingTreats => m_PupTreatSpawner.IsInstantiatingTreats;

    private eRewardValueType CountedAs => m_UseDifferentTreatRewardValueType ? m_TreatRewardValueType : m_RewardValueType;

    // The name of the occasion for advertisements.
    private string AdvertisementLocation => m_RewardValueType switch
    {
        eRewardValueType.NONE => null,
        eRewardValueType.NPC_MISSION => "CharacterMission",
        eRewardValueType.HERO_MISSION => "HeroMission",
        _ => "Minigame",
    };

    /// <param name="score">From 0 to 1.</param>
    public static int GetTreatToReward(eRewardValueType rewardValueType, float score)
    {
        if (Locator.Get<CharacterProgressionService>() is not { } progression)
        {
            return 1;
        }
        return rewardValueType switch
        {
            eRewardValueType.NPC_MISSION => progression.NPCMissionPayoffTreatCount(),
            eRewardValueType.HERO_MISSION => progression.HeroMissionPayoffCount(),
            eRewardValueType.REPEATABLE_MULTI_GOAL => progression.MultiGoalPayoffTreatCount(),
            eRewardValueType.REPEATABLE_SINGLE_GOAL => progression.SingleGoalPayoffTreatCount(),
            eRewardValueType.CREATIVE => progression.CreativePayoffTreatCount(),
            eRewardValueType.HIGH_SCORE => progression.HighscorePayoffTreatCount(score),
            eRewardValueType.CLOSE_FIXABLE => progression.CloseFixablePayoffTreatCount(),
            _ => 1,
        };
    }

    public override void Initialize(WorldObjectContext context)
    {
        base.Initialize(context);
        var anchor = Alive(m_StartAnchor) ? m_StartAnchor : Transform;
        m_PupTreatSpawner.Initialize(IfAlive(CurrentWorldObject)?.Transform.Parent, anchor, m_RewardValueType, m_CustomEndAnchors?.m_EndAnchors, CurrentWorldObject);
        m_NumTreatsToReward = GetTreatToReward(CountedAs, 1);
    }

    public override void Dispose()
    {
        base.Dispose();
        AdvertisementHelper.OnPreloadResult -= OnAdvertisementPreloaded;
    }

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        if (m_TriggerOnActivate)
        {
            TriggerBehavior();
        }
    }

    public override void DeactivateBehavior()
    {
        base.DeactivateBehavior();
        if (m_TriggerOnDeactivate && !m_TriggerOnActivate && !IsLeaving)
        {
            TriggerBehavior();
        }
    }

    public override void UpdateBehaviour(float deltaTime)
    {
        base.UpdateBehaviour(deltaTime);
        _treatCooldownTimer.UpdateTimer(deltaTime);
    }

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        if (_treatCooldown > 0 && _treatCooldownTimer.IsStarted && !_treatCooldownTimer.IsDone)
        {
            IfAlive(_triggerOnTreatNotGiven)?.TriggerBehavior();
            return;
        }
        if (m_RewardValueType is eRewardValueType.REPEATABLE_MULTI_GOAL or eRewardValueType.REPEATABLE_SINGLE_GOAL or eRewardValueType.HIGH_SCORE)
        {
            TriggerWithScore(GetSavedScore());
        }
        else
        {
            TriggerDefault();
        }
        IfAlive(_triggerOnTreatGiven)?.TriggerBehavior();
        if (_treatCooldown > 0)
        {
            _treatCooldownTimer.Start(_treatCooldown);
        }
    }

    /// <summary>Pays for a score between 0 and 1. For none at all there is nothing, and no end to wait for either.</summary>
    public void TriggerWithScore(float score)
    {
        if (!(score > 0))
        {
            return;
        }
        UpdateNumTreatToReward(score);
        m_DidTriggerWithScore = m_GiveTreats;
        TriggerDefault();
    }

    public void TriggerDefault()
    {
        if (!m_GiveTreats)
        {
            return;
        }
        m_GiveTreats = m_RewardValueType != eRewardValueType.SERIALIZED;
        SpawnTreats();
        m_DurationTimer.Start();
        CurrentWorldObject?.SaveState();
    }

    /// <summary>Treats that are paid only once are paid once more.</summary>
    public void ResetGivenTreat() => m_GiveTreats = true;

    public virtual Hashtable Serialize() => m_GiveTreats ? [] : new Hashtable { [GIVE_TREATS] = false };

    public virtual void Deserialize(Hashtable data) => m_GiveTreats = data.GetValue(GIVE_TREATS, m_GiveTreats);

    protected virtual void SpawnTreats()
    {
        if (!m_DidTriggerWithScore)
        {
            m_NumTreatsToReward = GetTreatToReward(CountedAs, 1);
        }
        m_DidTriggerWithScore = false;
        SpawnTreats(m_NumTreatsToReward);
        if (Lessons.AreOver)
        {
            LoadAdvertisement();
        }
    }

    protected void SpawnTreats(int count) => m_PupTreatSpawner.SpawnTreats(count);

    protected void UpdateNumTreatToReward(float score)
    {
        m_NumTreatsToReward = GetTreatToReward(CountedAs, score);
        if (m_RewardValueType is eRewardValueType.REPEATABLE_MULTI_GOAL or eRewardValueType.REPEATABLE_SINGLE_GOAL)
        {
            m_NumTreatsToReward = (int)MathF.Floor(m_NumTreatsToReward * score);
        }
    }

    protected void SetSuperTreatIndex() => m_PupTreatSpawner.SetSuperTreatIndex();

    /// <inheritdoc cref="PupTreatSpawner.SetTreatProperties"/>
    protected void SetTreatProperties(WorldObject treat, bool forceRefreshData, bool dynamicallySpawn)
        => m_PupTreatSpawner.SetTreatProperties(treat, forceRefreshData, dynamicallySpawn);

    protected void LoadAdvertisement()
    {
        if (AdvertisementLocation is { } location)
        {
            AdvertisementHelper.OnPreloadResult += OnAdvertisementPreloaded;
            AdvertisementHelper.PreloadAdvertisement(location, ignorePlaytimeTimer: false);
        }
    }

    private float GetSavedScore()
    {
        if (CurrentWorldObject?.WorldObjectData is not { } data || !data.GetCustomDataValue(SCORE_RESULT_KEY, out var text))
        {
            return 1;
        }
        return float.TryParse(text, CultureInfo.CurrentCulture, out var score) ? score : 0;
    }

    private void OnAdvertisementPreloaded(bool isLoaded, string location)
    {
        if (isLoaded && location == AdvertisementLocation)
        {
            AdvertisementHelper.OnPreloadResult -= OnAdvertisementPreloaded;
            QuietMoments.ShowAdvertisement(location);
        }
    }

    /// <summary>Fixed places for the treats, taken in turn.</summary>
    [Serializable]
    public sealed class CustomEndAnchors
    {
        public Transform[] m_EndAnchors = [];
    }
}
