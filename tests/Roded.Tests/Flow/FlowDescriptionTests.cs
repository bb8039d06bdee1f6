using System;
using Roded.Flow;

namespace Roded.Tests.Flow;

public sealed class FlowDescriptionTests : RodedTest
{
    [Fact]
    public void What_is_missing_or_unreadable_keeps_its_default_and_the_first_of_a_key_counts()
    {
        Write("XML/Flow/Flow.xml", """
            <flow>
              <action key="GO" view="TOWN" loading="yes" popup=" TRUE "><parameter key="ACTION">other</parameter><parameter key="TO">here</parameter></action>
              <action key="GO" view="SEA" />
              <view key="TOWN" name="Town" overlayOffset="far"><action key="CLOSE" queue="true" /></view>
              <view key="TOWN" name="Village" /> <view name="Nowhere" />
              <view key="SEA" name="Sea" overlayOffset=" -0.5 " trackTelemetry="false" />
            </flow>
            """);
        Write("XML/Overrides.xml", """<flow><view key="TOWN" name="City" /><action key="GO" view="SEA" /></flow>""");
        var read = FlowManager.Load("XML/Flow");

        var go = read.FlowActions["GO"];
        Assert.Equal(("TOWN", false, true, true, true), (go.View, go.Loading, go.Popup, go.Overlay, go.Reposition));
        Assert.Equal(("GO", "here"), (go.GetParameter("ACTION"), go.GetParameter("TO")));
        Assert.Equal(["TOWN", "SEA"], read.Views.Keys);
        Assert.Equal(("Town", 1f, true), (read.Views["TOWN"].Name, read.Views["TOWN"].OverlayOffset, read.Views["TOWN"].GetAction("CLOSE").Queue));
        Assert.Equal((-0.5f, false), (read.Views["SEA"].OverlayOffset, read.Views["SEA"].TrackTelemetry));

        FlowManager.LoadOverrides("XML/None", read.Views, read.FlowActions);
        FlowManager.LoadOverrides("XML/Overrides", read.Views, read.FlowActions);
        Assert.Equal(("City", null, "SEA"), (read.Views["TOWN"].Name, read.Views["TOWN"].GetAction("CLOSE"), read.FlowActions["GO"].View));
    }

    [Fact]
    public void One_broken_file_leaves_nothing_of_the_others()
    {
        Write("XML/Flow/Flow.xml", """<flow><view key="TOWN" name="Town" /></flow>""");
        Write("XML/Flow/Later.xml", "<flow><view");
        Assert.Empty(FlowManager.Load("XML/Flow").Views);
        Assert.Contains(Complaints, static complaint => complaint.Contains("XmlException", StringComparison.Ordinal));
    }
}
