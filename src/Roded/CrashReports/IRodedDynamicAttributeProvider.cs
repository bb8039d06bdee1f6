using System.Collections.Generic;

namespace Roded.CrashReports;

/// <summary>Adds facts to every crash report. Each class that implements it is made once, when the reports start.</summary>
public interface IRodedDynamicAttributeProvider
{
    Dictionary<string, string> GetAttributes();
}
