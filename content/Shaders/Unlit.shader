// Shows its picture or colour as it is, in sun and shade alike: films, screens, signs that shine.
color _Color #ffffff
float _Brightness 1
texture _MainTex white

surface:
void surface(inout Surface s)
{
    vec4 paint = texture(_MainTex, v_uv0.xy * _MainTex_ST.xy + _MainTex_ST.zw);
    s.color *= paint.rgb * _Color.rgb * _Brightness;
    s.lit = 0.0;
}
