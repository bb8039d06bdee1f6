// Clay that takes its colour from a place in a picture: whoever moves that place dresses it anew.
color _Color #ffffff
float _Brightness 1
texture _MainTex white

surface:
void surface(inout Surface s)
{
    s.color *= texture(_MainTex, _MainTex_ST.zw).rgb * _Color.rgb * _Brightness;
    s.sheen = mix(0.10, 0.95, v_uv0.x);
    s.rim = 0.32;
}
