using System.Collections.Generic;
using Engine.Objects;
using Roded.Audio;
using Roded.Flow;
using ZARQ.Characters;
using ZARQ.Flow;
using ZARQ.Services;
using ZARQ.Utilities;
using ZARQ.Worlds;

namespace ZARQ.UI;

/// <summary>The cards of all pups. One that is tapped closes the tray and is the next to be played.</summary>
public class CTTray : SceneComponent
{
    private const CharacterName DEFAULT_PUP = CharacterName.DORVO;
    private const string OpenSound = "ZARQ_UI_PupTrayOpen";

    [Authored]
    private CTData m_CTData;

    [Authored]
    private List<CTCard> m_Cards = [];

    private CTCard m_CurrentCharacterCard;
    private CharacterName m_CharacterNameTapped = CharacterName.NONE;

    public IReadOnlyList<CTCard> Cards => m_Cards;

    /// <summary>The card of the played pup.</summary>
    [AliveOrNull]
    public CTCard CurrentCard => IfAlive(m_CurrentCharacterCard);

    /// <summary>The one with which everybody begins, as this world knows it.</summary>
    public static CharacterName DefaultPup
        => GameConstants.GetCharacterNameForWorld(DEFAULT_PUP, Locator.Get<SandboxAreaService>()?.CurrentWorldType ?? World.NONE, out var pup) ? pup : DEFAULT_PUP;

    public void Initialize()
    {
        m_CharacterNameTapped = CharacterName.NONE;
        var current = Locator.Get<CharacterService>()?.CurrentCharacter?.CharacterName ?? CharacterName.NONE;
        m_CurrentCharacterCard = m_Cards.Find(card => card.CharacterName == current);
        foreach (var card in m_Cards)
        {
            card.Initialize(m_CTData);
            card.OnTapped += OnCardTapped;
            card.OnDown += OnCardDown;
            card.OnCancel += OnCardCancelled;
        }
        AudioManager.Instance?.PlayUISFX(OpenSound);
    }

    public void Dispose()
    {
        m_Cards.ForEach(static card => card.Dispose());
        m_CurrentCharacterCard = null;
    }

    /// <summary>Marks a card as the one that is chosen.</summary>
    public void Show(CTCard card)
    {
        UnSelectAll();
        card.Select();
    }

    /// <summary>Chooses the default pup if the player leaves without a choice.</summary>
    public void SelectDefaultPup()
    {
        if (m_CharacterNameTapped == CharacterName.NONE)
        {
            OnCardTapped(DefaultPup);
        }
    }

    private void OnCardTapped(CharacterName pup)
    {
        m_CharacterNameTapped = pup;
        GameEventDispatcher.DispatchEvent(new CharacterTrayGameEvent { Chosen = pup });
        FlowManager.Existing?.TriggerAction(FlowConstants.FlowActions.CLOSE, new() { [FlowConstants.FlowParameters.CHARACTER_SELECTED] = pup });
    }

    private void OnCardDown(CTCard pressed)
    {
        if (pressed != m_CurrentCharacterCard && pressed.IsAvailable)
        {
            Show(pressed);
        }
    }

    private void OnCardCancelled(CTCard released)
    {
        if (released != m_CurrentCharacterCard)
        {
            UnSelectAll();
            IfAlive(m_CurrentCharacterCard)?.Select();
        }
    }

    private void UnSelectAll() => m_Cards.ForEach(static card => card.UnSelect());
}
