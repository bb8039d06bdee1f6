// A picture as it was taken, over whatever lies behind it as much as the alpha says.
color _Color #ffffff
texture _MainTex black
blend Alpha

surface:
void surface(inout Surface s)
{
    s.color = texture(_MainTex, v_uv0.xy).rgb * _Color.rgb;
    s.alpha = _Color.a;
    s.lit = 0.0;
    s.haze = 0.0;
}
