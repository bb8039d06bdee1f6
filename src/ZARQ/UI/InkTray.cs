using System;
using System.Collections.Generic;
using Engine.Numbers;
using Engine.Objects;

namespace ZARQ.UI;

/// <summary>The colours one paints with, each on a card, and one card that wipes everything off.</summary>
public class InkTray : SceneComponent
{
    [Authored]
    private List<InkCard> _cards = [];

    private InkCard _currentCard;
    private Action<bool> _onNewColorSelected;

    /// <summary>Told whether it was the card that wipes.</summary>
    public event Action<bool> OnNewColorSelected
    {
        add => Handlers.AddOnce(ref _onNewColorSelected, value);
        remove => _onNewColorSelected -= value;
    }

    public Color CurrentSelectedColor => IfAlive(_currentCard)?.CardColor ?? Color.White;

    public float CurrentSelectedColorRamp => IfAlive(_currentCard)?.CardColorRampIndex ?? 0;

    public void Initialize()
    {
        _cards.ForEach(card => card.Initialize(this));
        SelectDefaultCard();
    }

    public void Dispose() => _cards.ForEach(static card => IfAlive(card)?.Dispose());

    public void SelectDefaultCard() => IfAlive(_cards.FindLast(static card => card.IsDefaultCard))?.Select();

    /// <summary>After one that wipes, the usual colour is chosen again.</summary>
    public void SetSelectedCard(InkCard card, bool isClearCard)
    {
        IfAlive(_currentCard)?.UnSelect();
        _currentCard = card;
        Guard.Raise(_onNewColorSelected, isClearCard);
        if (isClearCard)
        {
            SelectDefaultCard();
        }
    }
}
