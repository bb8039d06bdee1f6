// The icon of another game in a frame. It can flash, so that nobody sees how it changes into the next.
like Sprite
texture _MaskTex white
texture _OutlineTex white
float _FlashAmount 0

surface:
void surface(inout Surface s)
{
    likeSurface(s);
    s.alpha *= texture(_MaskTex, v_uv0.xy).a;
    s.color = mix(s.color, vec3(1.0), _FlashAmount);
    vec4 frame = texture(_OutlineTex, v_uv0.xy);
    s.color = mix(s.color, frame.rgb, frame.a);
    s.alpha = max(s.alpha, frame.a);
}
