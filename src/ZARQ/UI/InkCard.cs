using Engine.Numbers;
using Engine.Objects;
using Roded.UI.Components;
using ZARQ.Audio;

namespace ZARQ.UI;

/// <summary>A colour of the <see cref="InkTray"/>. The chosen one stands out.</summary>
public class InkCard : SceneComponent
{
    private const float CARD_SELECTED_OFFSET = 18;

    private static readonly Vector3 CARD_SELECTED_SCALE = new(1.2f, 1.2f, 1.2f);

    /// <summary>Which row of the painted thing's texture it stands for.</summary>
    [Authored]
    private float _colourRampIndex;

    [Authored]
    private Color _cardParticleColor = Color.White;

    [Authored, Needed]
    private UIButton _uiButton;

    /// <summary>What moves when it is chosen.</summary>
    [Authored, Needed]
    private Transform _looks;

    [Authored]
    private bool _isDefaultCard;

    [Authored]
    private bool _isClearCard;

    [Authored]
    private string _onSelectedSFX = "ZARQ_Paint_PaintSelect";

    private InkTray _tray;

    public Color CardColor => _cardParticleColor;

    public float CardColorRampIndex => _colourRampIndex;

    public bool IsDefaultCard => _isDefaultCard;

    public void Initialize(InkTray tray)
    {
        _tray = tray;
        _uiButton.ButtonFiredResponse -= OnTapped;
        _uiButton.ButtonFiredResponse += OnTapped;
    }

    public void Dispose()
    {
        IfAlive(_uiButton)?.ButtonFiredResponse -= OnTapped;
        _tray = null;
    }

    public void Select()
    {
        _tray.SetSelectedCard(this, _isClearCard);
        if (!_isClearCard)
        {
            (_looks.LocalPosition, _looks.LocalScale) = (Vector3.Up * CARD_SELECTED_OFFSET, CARD_SELECTED_SCALE);
        }
    }

    public void UnSelect() => (_looks.LocalPosition, _looks.LocalScale) = (Vector3.Zero, Vector3.One);

    private void OnTapped()
    {
        SFX.Play(_onSelectedSFX);
        Select();
    }
}
