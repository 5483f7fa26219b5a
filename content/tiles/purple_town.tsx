<?xml version="1.0" encoding="UTF-8"?>
<tileset version="1.8" tiledversion="1.8.2" name="purple_town" tilewidth="16" tileheight="16" tilecount="1664" columns="16">
 <properties>
  <property name="far" type="float" value="0.5"/>
  <property name="light" type="color" value="#676375"/>
  <property name="air" value="violet_motes violet_mist dust"/>
  <property name="wind" type="float" value="0.3"/>
 </properties>
 <image source="../../made/tiles/purple_town.png" width="256" height="1664"/>
 <tile id="529"><animation><frame tileid="529" duration="900"/><frame tileid="1098" duration="500"/></animation></tile>
 <tile id="614"><animation><frame tileid="614" duration="2100"/><frame tileid="1099" duration="500"/></animation></tile>
 <tile id="555"><animation><frame tileid="555" duration="1300"/><frame tileid="1100" duration="500"/></animation></tile>
 <tile id="580"><animation><frame tileid="580" duration="2500"/><frame tileid="1101" duration="500"/></animation></tile>
 <tile id="606"><animation><frame tileid="606" duration="1700"/><frame tileid="1102" duration="500"/></animation></tile>
 <tile id="520"><animation><frame tileid="520" duration="900"/><frame tileid="1103" duration="500"/></animation></tile>
 <tile id="626"><animation><frame tileid="626" duration="2100"/><frame tileid="1104" duration="500"/></animation></tile>
 <tile id="585"><animation><frame tileid="585" duration="1300"/><frame tileid="1105" duration="500"/></animation></tile>
 <tile id="637"><animation><frame tileid="637" duration="2500"/><frame tileid="1106" duration="500"/></animation></tile>
 <tile id="543"><animation><frame tileid="543" duration="1700"/><frame tileid="1107" duration="500"/></animation></tile>
 <tile id="273"><animation><frame tileid="273" duration="900"/><frame tileid="1108" duration="500"/></animation></tile>
 <tile id="358"><animation><frame tileid="358" duration="2100"/><frame tileid="1109" duration="500"/></animation></tile>
 <tile id="299"><animation><frame tileid="299" duration="1300"/><frame tileid="1110" duration="500"/></animation></tile>
 <tile id="324"><animation><frame tileid="324" duration="2500"/><frame tileid="1111" duration="500"/></animation></tile>
 <tile id="350"><animation><frame tileid="350" duration="1700"/><frame tileid="1112" duration="500"/></animation></tile>
 <tile id="264"><animation><frame tileid="264" duration="900"/><frame tileid="1113" duration="500"/></animation></tile>
 <tile id="370"><animation><frame tileid="370" duration="2100"/><frame tileid="1114" duration="500"/></animation></tile>
 <tile id="329"><animation><frame tileid="329" duration="1300"/><frame tileid="1115" duration="500"/></animation></tile>
 <tile id="381"><animation><frame tileid="381" duration="2500"/><frame tileid="1116" duration="500"/></animation></tile>
 <tile id="287"><animation><frame tileid="287" duration="1700"/><frame tileid="1117" duration="500"/></animation></tile>
 <tile id="293"><animation><frame tileid="293" duration="900"/><frame tileid="1118" duration="500"/></animation></tile>
 <tile id="363"><animation><frame tileid="363" duration="2100"/><frame tileid="1119" duration="500"/></animation></tile>
</tileset>
