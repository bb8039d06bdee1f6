using System;
using System.Collections.Generic;
using System.Globalization;
using System.Linq;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using Engine.Screen;
using Roded.Sprites;
using ZARQ.Characters;
using ZARQ.Progression;
using ZARQ.Services;

namespace ZARQ.UI;

/// <summary>A row of stars, one for each point to reach. They light up in the colour of the pup that is played.</summary>
public class MinigameUIHandler : UIHandler, ICharacterNotification
{
    public const float MOVE_AMOUNT = 51;

    private const int FewestTiles = 2;

    /// <summary>Grows with the row.</summary>
    [Authored, Needed]
    protected RectTransform m_Frame;

    /// <summary>What each dot is copied from.</summary>
    [Authored, Needed]
    protected MinigameDot m_DuplicationTile;

    /// <summary>Shows what is collected.</summary>
    [Authored]
    protected RodedSprite m_IconSprite;

    [Authored]
    protected Transform m_TreatTargetAnchor;

    /// <summary>Plays when all are there.</summary>
    [Authored]
    protected ParticleEmitter _payoffParticle;

    [Authored]
    protected CharacterUIDefinition m_CharactersColors;

    /// <summary>What wears the pup's own colour.</summary>
    [Authored]
    protected List<Graphic> m_UsingBaseColour = [];

    private readonly List<MinigameDot> m_OrderedDots = [];
    private float m_FrameWidth;
    private bool _payoffParticlePlayed;

    public int Score
    {
        get;
        private set
        {
            field = value;
            _payoffParticlePlayed &= value >= m_OrderedDots.Count;
        }
    }

    /// <summary>Where treats land.</summary>
    public Transform TreatTarget => m_TreatTargetAnchor;

    /// <summary>From 0 to 1.</summary>
    public float ScoreFillPercentage => m_OrderedDots.Count > 0 ? (float)Score / m_OrderedDots.Count : 0;

    private Color PupColor
        => Alive(m_CharactersColors) && Locator.Get<CharacterService>()?.CurrentCharacter is { } pup ? m_CharactersColors.GetTreatColor(pup.CharacterName) : Color.White;

    public override void Initialize(UIService uiService)
    {
        base.Initialize(uiService);
        m_FrameWidth = m_Frame.SizeDelta.X;
        m_DuplicationTile.SceneObject.SetActive(false);
        if (Locator.Get<CharacterService>() is { } pups)
        {
            pups.RegisterNotificationReceiver(this);
            pups.OnCharacterLoadedAndInitialized += OnCharacterLoaded;
        }
        OnCharacterLoaded();
    }

    public override void Dispose()
    {
        base.Dispose();
        if (Locator.Get<CharacterService>() is { } pups)
        {
            pups.UnregisterNotificationReceiver(this);
            pups.OnCharacterLoadedAndInitialized -= OnCharacterLoaded;
        }
    }

    public virtual void OnCurrentCharacterChanged(Character newCurrentCharacter) => WearColoursOf(newCurrentCharacter.CharacterName);

    public override void Hide(bool snap)
    {
        base.Hide(snap);
        Score = 0;
    }

    public override void ProcessCommand(eUICommand command, string value)
    {
        base.ProcessCommand(command, value);
        switch (command)
        {
            case eUICommand.COUNTER_SET_TILE_COUNT:
                SetTileCount(int.Parse(value, CultureInfo.InvariantCulture));
                break;
            case eUICommand.COUNTER_FILL_DOTS:
                Score = int.Parse(value, CultureInfo.InvariantCulture);
                FillDots(Score);
                break;
            case eUICommand.COUNTER_ADD_SCORE:
                AddScore();
                break;
            case eUICommand.COUNTER_ICON:
                SetIconSprite(value);
                break;
        }
    }

    public void SetIconSprite(string sprite) => IfAlive(m_IconSprite)?.SwitchSprite(sprite);

    public void AddScore()
    {
        Score++;
        FillDots(Score);
    }

    /// <summary>Begins a new, dark row.</summary>
    public void SetTileCount(int tileCount)
    {
        m_OrderedDots.ForEach(static dot => Destroy(dot.SceneObject));
        m_OrderedDots.Clear();
        var count = Math.Max(tileCount, FewestTiles);
        m_OrderedDots.AddRange(Enumerable.Range(0, count).Select(i =>
        {
            var dot = Instantiate(m_DuplicationTile, m_DuplicationTile.Transform.Parent);
            ((RectTransform)dot.Transform).AnchoredPosition = new Vector2((i - (count - 1) / 2f) * MOVE_AMOUNT, 0);
            dot.SceneObject.SetActive(true);
            dot.HideDot();
            return dot;
        }));
        m_Frame.SizeDelta = m_Frame.SizeDelta with { X = m_FrameWidth + count * MOVE_AMOUNT };
    }

    /// <summary>Whoever listens to the bar's button hears when it is full.</summary>
    /// <param name="customColour">Of those that light up, instead of the pup's.</param>
    public void FillDots(int count, Color? customColour = null)
    {
        var colour = customColour ?? PupColor;
        for (var i = 0; i < m_OrderedDots.Count; i++)
        {
            if (i < count)
            {
                m_OrderedDots[i].ShowDot(colour);
            }
            else
            {
                m_OrderedDots[i].HideDot();
            }
        }
        if (count < m_OrderedDots.Count)
        {
            return;
        }
        RaiseButtonFired();
        if (!_payoffParticlePlayed)
        {
            _payoffParticlePlayed = true;
            IfAlive(_payoffParticle)?.Play();
        }
    }

    // The first one may come after the bar.
    private void OnCharacterLoaded()
    {
        if (Locator.Get<CharacterService>() is { CurrentCharacter: { } pup } pups)
        {
            pups.OnCharacterLoadedAndInitialized -= OnCharacterLoaded;
            WearColoursOf(pup.CharacterName);
        }
    }

    private void WearColoursOf(CharacterName pup)
    {
        if (pup != CharacterName.NONE && Alive(m_CharactersColors))
        {
            m_UsingBaseColour.ForEach(graphic => graphic.Color = m_CharactersColors.GetBaseColor(pup));
        }
    }
}
