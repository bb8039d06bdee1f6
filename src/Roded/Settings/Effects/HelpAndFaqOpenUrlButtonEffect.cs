using System;
using Engine.Device;

namespace Roded.Settings;

/// <summary>Opens the help page, which learns from the game what device this is.</summary>
public sealed class HelpAndFaqOpenUrlButtonEffect : UrlAltPopupButtonEffect
{
    protected override string Title => Configuration?.HelpAndFaqTitle ?? "";

    protected override string Text => Configuration?.HelpAndFaq ?? "";

    protected override string ProcessJavascript(string source)
        => $"var rodedFormData='{Escape(DeviceFacts.OperatingSystem)}\\n{Escape(DeviceFacts.Model)}';\n{source}";

    private static string Escape(string value) => value.Replace("\\", "\\\\", StringComparison.Ordinal).Replace("'", "\\'", StringComparison.Ordinal);
}
