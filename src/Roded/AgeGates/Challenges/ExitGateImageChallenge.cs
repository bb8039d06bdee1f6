/*
 * Varies the shirt question for a gate that leads to another app, adding that app's picture and
 * name. The constructor takes these from optional parameters, and EnableUI lays out the screen and
 * then deals the first question itself. The question goes to the exit gate's own title through the
 * overridden SetLocalizedChallengeGraphicQuestion, not to Title.
 */
using System.Collections.Generic;
using System.Globalization;
using Engine.Drawing;
using Roded.AgeGates.Telemetry;
using Roded.Extensions;

namespace Roded.AgeGates.Challenges;

/// <summary>The gate before another app: it shows that app and says its name.</summary>
public sealed class ExitGateImageChallenge : ExitGateChallenge
{
    public new const string Name = "ExitShapeImage";

    private readonly string _appName;
    private readonly Texture _image;
    private readonly Texture _mask;
    private ExitGateTitleText _exitGateTitle;

    public ExitGateImageChallenge(AgeGateViewUi ui, List<string> configuredImages, Dictionary<string, object> parameters) : base(ui, configuredImages)
    {
        AgeGateTelemetry.AddProperty(AgeGateTelemetry.GateType, Name);
        if (parameters is not null)
        {
            _image = parameters.GetOrNull<Texture>(Keys.ImageShapeGate);
            _appName = parameters.GetOrNull<string>(Keys.AppName);
            _mask = parameters.GetOrNull<Texture>(Keys.MaskShapeGate);
            // Only a float is accepted; a missing value or another type, such as an int, keeps the
            // -1 that leaves the delay to the gate.
            MessageDisplayDelayDuration = parameters.GetValue(Keys.MessageDisplayDelayDuration, null) as float? ?? MessageDisplayDelayDuration;
        }
        // Works because the base constructor has set UI by now; null parameters change nothing.
        ChangeLayers(parameters);
    }

    public static void SetShowESRBLogoInExitGate(AgeGateViewUi ui, bool isVisible)
    {
        if (Alive(ui))
        {
            ui.SetShowExitGateESRBLogo(isVisible);
        }
    }

    public override void EnableUI()
    {
        // Must be fetched before Reset below, which writes the question into it. Until then the
        // field is null, and the question would be dropped.
        _exitGateTitle = IfAlive(UI)?.ExitGateTitle;
        SetCommonUIActive(true);
        if (Alive(UI))
        {
            if (Alive(UI.TitleBackground))
            {
                UI.TitleBackground.ComponentEnabled = false;
            }
            ShapeImageChallenge.ShowPicture(UI.ExitGateAppImage, _image, _mask);
            UI.ShowLeavingAppDisclaimer = false;
        }
        // SetupButtons appends, so without this a second call would list each key twice and spoil
        // the dealing of pictures.
        ChallengeButtons.Clear();
        SetupButtons();
        // Comes last because it needs both the keys and the title.
        Reset();
    }

    protected override void SetLocalizedChallengeGraphicQuestion(ChallengeGraphic graphic)
    {
        if (Alive(_exitGateTitle))
        {
            // The shirt's key is built from the enum name: Star gives "EXIT_GATE_Star". Each
            // graphic that can be configured therefore needs a text under its own key, spelled
            // with that capital.
            _exitGateTitle.SetText(GetText(LocalizationKeys.ExitGateToDownload), _appName, GetText(LocalizationKeys.ExitGateTapTheBlurb),
                GetText(LocalizationKeys.ExitGateWith) + GetText(string.Format(CultureInfo.InvariantCulture, LocalizationKeys.ExitGateTshirtKey, graphic)));
            _exitGateTitle.SceneObject.SetActive(true);
        }
    }

    public static class Keys
    {
        public const string ImageShapeGate = "IMAGE_SHAPE_GATE";
        public const string AppName = "APP_NAME";
        public const string MaskShapeGate = "MASK_SHAPE_GATE";
        public const string MessageDisplayDelayDuration = "MESSAGE_DISPLAY_DELAY_DURATION";
    }

    public static class LocalizationKeys
    {
        public const string ExitGateTshirtKey = "EXIT_GATE_{0}";
        public const string ExitGateToDownload = "EXIT_GATE_TO_DOWNLOAD";
        public const string ExitGateTapTheBlurb = "EXIT_GATE_TAP_THE_BLURB";
        public const string ExitGateWith = "EXIT_GATE_WITH";
    }
}
