/*
 * Gives Android stores one way to call the purchasing plug-in's static methods by name; the
 * currency still comes from the base class.
 */
using Roded.Platforms.Plugins;

namespace Roded.Purchasing.Localization;

/// <summary>Asks a store through the plug-in for purchases.</summary>
public abstract class AndroidLocalizationInterop : LocalizationInterop
{
    private const string Extensions = "com.roded.purchasing.PurchasingExtensions";

    public override void Initialize()
    {
    }

    protected static T Ask<T>(string method) => Plugin.CallStatic<T>(Extensions, method);
}
