using Engine.Numbers;
using Engine.Objects;
using Engine.Screen.Letters;
using Roded.Localization;
using Roded.Localization.Assets;
using Roded.Localization.Locales;
using Roded.Services;
using Roded.UI.Components.Text;

namespace Roded.UI.Components;

/// <summary>Gives the letters beside it the font of the player's language, and the text too when it is a localized one.</summary>
public class LocalizedFontText : SceneComponent
{
    public Vector3 DefaultObjectScale = Vector3.One;

    private bool _isInitialized;
    private Vector3 _originalPosition;
    private Font _initialFont;
    private float _initialSize;
    private float _initialSizeMin;
    private WorldText _text;
    private BoundedText _boundedText;
    private ILocalizationService _service;

    /// <summary>For letters of this size in the font they were made for.</summary>
    public void SetCharacterSize(float characterSize)
    {
        Initialize();
        if (Alive(_text) && FindFont() is not null)
        {
            _initialSize = _initialSizeMin = characterSize;
            ApplyFont();
        }
    }

    public void ForceRefresh()
    {
        Initialize();
        if (Alive(_text))
        {
            ApplyFont();
        }
        Refresh();
    }

    public void Refresh()
    {
        Initialize();
        GetComponent<LocalizedText>()?.RefreshText();
    }

    protected override void OnCreated()
    {
        Initialize();
        if (CoreServices.TryGet(out _service))
        {
            _service.LocaleUpdated += OnLocaleUpdated;
        }
    }

    protected override void OnDestroyed()
    {
        if (_service is not null)
        {
            _service.LocaleUpdated -= OnLocaleUpdated;
        }
    }

    private void OnLocaleUpdated(Locale locale) => ForceRefresh();

    private void Initialize()
    {
        if (_isInitialized)
        {
            return;
        }
        _isInitialized = true;
        (_originalPosition, _text, _boundedText) = (Transform.LocalPosition, GetComponent<WorldText>(), GetComponent<BoundedText>());
        if (Alive(_text))
        {
            (_initialFont, _initialSize) = (IfAlive(_text.Font) ?? Font.Default, _text.CharacterSize);
            _initialSizeMin = IfAlive(_boundedText)?.CharacterSizeMin ?? 0;
            ApplyFont();
        }
    }

    private LocalizedFont FindFont()
        => CoreServices.TryGet<ILocalizationService>(out var service) && service.Locale is { } locale && service.GetFont(locale, _initialFont) is { } found && Alive(found.Font) ? found : null;

    // Begins with the original size each time, or the text would grow with every change of the language.
    private void ApplyFont()
    {
        var found = FindFont();
        var scale = found?.Scale ?? 1;
        (_text.Font, _text.CharacterSize) = (found is null ? _initialFont : found.Font, _initialSize * scale);
        if (Alive(_boundedText))
        {
            (_boundedText.CharacterSizeMin, _boundedText.DefaultCharacterSize) = (_initialSizeMin * scale, _text.CharacterSize);
            _boundedText.ForceRefresh();
        }
        Transform.LocalScale = DefaultObjectScale;
        Transform.LocalPosition = _originalPosition + (found is null || found.Font == _initialFont ? Vector3.Zero : found.Offset);
    }
}
