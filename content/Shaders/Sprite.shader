// Flat pictures that stand in the world and shine by themselves.
color _Color #ffffff
float _Brightness 1
texture _MainTex white
blend Alpha
cull None

surface:
void surface(inout Surface s)
{
    vec4 paint = texture(_MainTex, v_uv0.xy * _MainTex_ST.xy + _MainTex_ST.zw);
    s.color *= paint.rgb * _Color.rgb * _Brightness;
    s.alpha *= paint.a * _Color.a;
    s.lit = 0.0;
}
